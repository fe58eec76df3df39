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
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { UpliftFromPricing } from '../pay-monthly/uplift-from-pricing';
import { DontPayAgain } from '../submission/dont-pay-again';
import { getDueOnSite } from './add-on-category';
import { PointsEarnedNote } from './points-earned-note';
import { PointsPipe } from './points-pipe';
import { computeExpandedHeight, panelHeight } from './sheet-height';
import type { TripTotalData } from './trip-total-data';
import { TripTotalV2 } from './trip-total-v2';

/** Stays at the bottom of the screen with the amount due and the pay button. A sheet with the breakdown opens from it. */
@Component({
  selector: 'shared-total-breakdown-drawer',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ChevronIcon,
    CurrencyPipe,
    DontPayAgain,
    PointsEarnedNote,
    PointsPipe,
    SharedDrawer,
    TotalBar,
    TripTotalV2,
    UpliftFromPricing,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents', '(window:resize)': 'onViewportChange()', '(window:orientationchange)': 'onViewportChange()' },
  templateUrl: './total-breakdown-drawer.html',
})
export class TotalBreakdownDrawer {
  readonly data = input.required<TripTotalData>();
  /** Such as "2 Guests". */
  readonly guests = input('');
  readonly submitButtonText = input('Continue');
  /** A press is being processed. */
  readonly isBusy = input(false);
  /** The button can't be pressed at the moment. */
  readonly isOff = input(false);
  /** Wallets and monthly payments have a button of their own, which is passed in marked `payButton`. */
  readonly hasOwnButton = input(false);
  /** Whether the page has a field for a promo code. */
  readonly takesCode = input(true);

  readonly continueClicked = output();
  readonly promoCodeClicked = output();

  private readonly drawer = viewChild.required(SharedDrawer);
  private readonly footer = viewChild.required<ElementRef<HTMLElement>>('footer');

  protected readonly isOpen = signal(false);
  /** Stays true until the sheet has closed completely. */
  protected readonly panelVisible = signal(false);
  protected readonly footerHeight = signal(48);
  private readonly expandedHeight = signal(computeExpandedHeight(innerHeight));
  protected readonly stops = computed(() => [panelHeight(this.expandedHeight(), this.footerHeight())]);

  protected readonly dueOnSite = computed(() => getDueOnSite(this.data().addOns));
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
      // Runs before all other listeners, because some buttons stop the event. If something is missing, the page below the sheet shows it.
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

  /** The promo code field is on the page below the sheet. */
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
