/*
 * Chooses between two promotions and passes the member's name and number of upgrades to the
 * reminder. The choice follows a signal, so it changes by itself. Until the upgrades are counted,
 * the count is 0 and the credit card is shown.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BundleUpgradeReminder } from './bundle-upgrade-reminder';
import { BundleUpgradeState } from './bundle-upgrade-state';
import { CobrandSecondaryPromo } from './cobrand-secondary-promo';

/** The promotion below the bundles: the member's own upgrades, or else the airline's credit card. */
@Component({
  selector: 'app-bundle-promotion',
  imports: [BundleUpgradeReminder, CobrandSecondaryPromo],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (upgrades.showReminder()) {
      <shared-bundle-upgrade-reminder [guestName]="upgrades.guestName()" [upgradeCount]="upgrades.upgradeCount()" />
    } @else {
      <shared-cobrand-secondary-promo />
    }
  `,
})
export class BundlePromotion {
  /**
   * Shared by the whole app, so name and count outlast this component.
   */
  protected readonly upgrades = inject(BundleUpgradeState);
}
