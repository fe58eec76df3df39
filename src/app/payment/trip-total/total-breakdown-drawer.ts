import { CurrencyPipe } from '@angular/common';
import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { SharedDrawer } from '../../widgets/drawer/shared-drawer';
import { UpliftFromPricing } from '../pay-monthly/uplift-from-pricing';
import { getHotelDueAtProperty } from './add-on-category';
import { PointsEarnedNote } from './points-earned-note';
import { PointsPipe } from './points-pipe';
import { computeExpandedHeight, panelHeight } from './sheet-height';
import type { TripTotalData } from './trip-total-data';
import { TripTotalV2 } from './trip-total-v2';

/** Stays at the lower edge of the screen with what is due and the button that pays it; a sheet rises from it and tells for what. */
@Component({
  selector: 'shared-total-breakdown-drawer',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ChevronIcon,
    CurrencyPipe,
    PointsEarnedNote,
    PointsPipe,
    SharedDrawer,
    TripTotalV2,
    UpliftFromPricing,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents', '(window:resize)': 'onViewportChange()', '(window:orientationchange)': 'onViewportChange()' },
  templateUrl: './total-breakdown-drawer.html',
})
export class TotalBreakdownDrawer {
  readonly data = input.required<TripTotalData>();
  readonly submitButtonText = input('Continue');
  /** A press is being worked on. */
  readonly isBusy = input(false);
  /** Nobody may press now. */
  readonly isOff = input(false);
  /** A wallet, or paying by the month, has a button of its own: it stands between the tags, marked `payButton`. */
  readonly hasOwnButton = input(false);

  readonly continueClicked = output();
  readonly promoCodeClicked = output();

  private readonly drawer = viewChild.required(SharedDrawer);
  private readonly footer = viewChild.required<ElementRef<HTMLElement>>('footer');

  protected readonly isOpen = signal(false);
  /** Until the sheet has gone down all the way. */
  protected readonly panelVisible = signal(false);
  protected readonly footerHeight = signal(48);
  private readonly expandedHeight = signal(computeExpandedHeight(innerHeight));
  protected readonly stops = computed(() => [panelHeight(this.expandedHeight(), this.footerHeight())]);

  protected readonly dueAtProperty = computed(() => getHotelDueAtProperty(this.data().addOns));
  protected readonly pointsApplied = computed(() =>
    this.data().useTavroPointsCurrency ? this.data().tavroPointsApplied?.pointsAmount : undefined,
  );

  constructor() {
    const lifetime = inject(DestroyRef);
    afterNextRender(() => {
      const { nativeElement: footer } = this.footer();
      const observer = new ResizeObserver(() => {
        if (footer.offsetHeight) this.footerHeight.set(footer.offsetHeight);
        this.onViewportChange();
      });
      observer.observe(footer);
      // First of all listeners: what the press finds missing is shown in the page below the sheet, and some buttons keep it to themselves.
      const collapse = ({ target }: Event) => (target as Element).closest('[payButton]') && this.collapseIfOpen();
      footer.addEventListener('click', collapse, { capture: true });
      lifetime.onDestroy(() => observer.disconnect());
    });
  }

  protected toggle() {
    if (this.isOpen()) this.drawer().closeDrawer();
    else this.drawer().openDrawer();
  }

  protected onOpenDrawerEvent() {
    this.isOpen.set(true);
    this.panelVisible.set(true);
  }

  protected onContinue() {
    this.collapseIfOpen();
    this.continueClicked.emit();
  }

  /** The code is typed in the page below the sheet. */
  protected onPromoCode() {
    this.collapseIfOpen();
    this.promoCodeClicked.emit();
  }

  protected onViewportChange() {
    const page = this.footer().nativeElement.closest('.ion-page');
    const below = page ? Math.max(innerHeight - page.getBoundingClientRect().bottom, 0) : 0;
    this.expandedHeight.set(computeExpandedHeight(innerHeight, below));
  }

  private collapseIfOpen() {
    if (this.isOpen()) this.drawer().closeDrawer();
  }
}
