import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { getTierBackgroundColor } from '../../loyalty/loyalty-tiers';
import { BoardingIcon } from '../../ui/icons/boarding-icon';
import { MyRewards } from '../../ui/icons/my-rewards';
import { WifiIcon } from '../../ui/icons/wifi-icon';
import { PriceBreakdown } from '../amounts/price-breakdown';

/** The free benefits that the member's level brings to this trip. */
@Component({
  selector: 'shared-level-status-card',
  imports: [BoardingIcon, MyRewards, PriceBreakdown, WifiIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <h2 class="flex items-center gap-2 text-base leading-6">
      <shared-my-rewards class="size-8!" [style.color]="color()" />Your Tavry {{ level() }} Benefits
    </h2>
    <ul class="mt-3 grid gap-2 border-t border-line pt-3 text-sm leading-6">
      <li class="flex items-center gap-2"><shared-wifi-icon color="#e71758" [width]="24" [height]="24" />Complimentary WiFi</li>
      <li class="flex items-center gap-2"><shared-boarding-icon class="size-6" />{{ boarding() }} Priority Boarding</li>
    </ul>
    <app-price-breakdown class="mt-2 flex justify-end" priceLabel="Total Price" [hasBreakdown]="false" [price]="0" />
  `,
})
export class LevelStatusCard {
  readonly memberLevelStatus = input(LoyaltyTier.Member);

  protected readonly level = computed(() => (this.memberLevelStatus() === LoyaltyTier.TavryClub ? 'Club' : this.memberLevelStatus()));
  protected readonly boarding = computed(() => (this.memberLevelStatus() < LoyaltyTier.Tavry3 ? 'Zone 1' : 'TavroBy'));
  protected readonly color = computed(() => getTierBackgroundColor(this.memberLevelStatus()));
}
