import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { OtherPaths } from '../../core/navigation/paths';
import { heightBeforeReload } from '../../ui/height-before-reload';
import { Chevron } from '../../ui/icons/chevron';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { TrackClick } from '../../ui/track-click/track-click';
import { Badge } from '../../widgets/badge/badge';
import { TavrySelectIcon } from '../icons/tavry-select-icon';
import { SelectBenefitsIndicatorService } from '../select-benefits/select-benefits-indicator-service';
import { SelectBenefitsService } from '../select-benefits/select-benefits-service';
import { iconColors, tierThemeColors } from '../tier-colors';

/** A link to the benefits that a member can still choose. It is visible only if there are any. */
@Component({
  selector: 'shared-select-benefits-cta',
  imports: [Badge, Chevron, Skeleton, TavrySelectIcon, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: '@container', '[class]': 'visible() || room() ? "block" : "hidden"' },
  template: `
    @if (visible()) {
      <button
        type="button"
        class="flex w-full items-center gap-3 rounded-card p-4 text-start text-ink ring-1"
        sharedTrackClick="choose-your-tavry-select-benefits"
        eventDetail="click"
        [class]="theme().bgColor + ' ' + theme().ringColor"
        (click)="navigateToSelectBenefits()"
      >
        <shared-tavry-select-icon [color]="icon()" />
        <span
          class="flex flex-1 flex-col items-start gap-x-4 gap-y-2 @min-[43.125rem]:flex-row @min-[43.125rem]:items-center @min-[43.125rem]:justify-between"
        >
          <span>
            <span class="block text-xs tracking-wide uppercase">Choose your</span>
            <span class="font-heading font-semibold">{{ count() > 1 ? 'Tavry Select Benefits!' : 'Tavry Select Benefit!' }}</span>
          </span>
          <shared-badge variant="box-dot" color="sunset-pink-600">{{ count() }} Available</shared-badge>
        </span>
        <shared-chevron class="size-5 flex-none" />
      </button>
    } @else if (room()) {
      <app-skeleton class="rounded-card!" label="Loading your benefits" [height]="room() + 'px'" />
    }
  `,
})
export class SelectBenefitsCta {
  private readonly router = inject(Router);
  private readonly loyaltyStore = inject(LoyaltyStoreService);
  private readonly indicator = inject(SelectBenefitsIndicatorService);

  readonly isMobileApp = input(false, { transform: booleanAttribute });

  protected readonly visible = this.indicator.hasUnselectedBenefits;
  private readonly heightBefore = heightBeforeReload('select-benefits');
  private readonly isLoaded = inject(SelectBenefitsService).dataLoaded;
  /** Keeps the link's place until it is known whether it is still needed. */
  protected readonly room = computed(() => (this.visible() || this.isLoaded() ? null : this.heightBefore));
  private readonly summary = toSignal(this.loyaltyStore.selectBenefitsSubject, { requireSync: true });
  protected readonly count = computed(() => this.summary()?.selectionsAvailable ?? 0);
  private readonly tier = toSignal(this.loyaltyStore.loyaltyTierSubject, { requireSync: true });
  protected readonly theme = computed(() => tierThemeColors(this.tier()?.level ?? LoyaltyTier.Member));
  protected readonly icon = computed(() => iconColors(this.theme()));

  constructor() {
    this.indicator.ensureLoaded();
  }

  protected navigateToSelectBenefits() {
    void this.router.navigateByUrl((this.isMobileApp() ? '/tabs' : '') + OtherPaths.SelectBenefits);
  }
}
