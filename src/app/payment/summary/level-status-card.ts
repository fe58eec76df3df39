import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { getTierBackgroundColor } from '../../loyalty/loyalty-tiers';
import { BoardingIcon } from '../../ui/icons/boarding-icon';
import { MyRewards } from '../../ui/icons/my-rewards';
import { WifiIcon } from '../../ui/icons/wifi-icon';

/** The free benefits that the member's level brings to this trip. */
@Component({
  selector: 'shared-level-status-card',
  imports: [BoardingIcon, MyRewards, WifiIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex min-h-13 items-center gap-3' },
  template: `
    <shared-my-rewards class="size-6! flex-none" [style.color]="color()" />
    <div class="min-w-0 flex-1 py-2">
      <h3 class="font-sans text-sm leading-5 font-semibold text-ink">Your Tavry {{ level() }} Benefits</h3>
      <ul class="flex flex-wrap gap-x-3 text-[0.8125rem] leading-4.5 text-muted">
        <li class="flex items-center gap-1"><shared-wifi-icon color="#e71758" [width]="16" [height]="16" />Complimentary WiFi</li>
        <li class="flex items-center gap-1"><shared-boarding-icon class="size-4 text-[#e71758]" />{{ boarding() }} Priority Boarding</li>
      </ul>
    </div>
  `,
})
export class LevelStatusCard {
  readonly memberLevelStatus = input(LoyaltyTier.Member);

  protected readonly level = computed(() => (this.memberLevelStatus() === LoyaltyTier.TavryClub ? 'Club' : this.memberLevelStatus()));
  protected readonly boarding = computed(() => (this.memberLevelStatus() < LoyaltyTier.Tavry3 ? 'Zone 1' : 'TavroBy'));
  protected readonly color = computed(() => getTierBackgroundColor(this.memberLevelStatus()));
}
