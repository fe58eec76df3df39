import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BundleCode, FareBundleName } from '../../../../core/model/booking/booking-codes';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { AwardIcon } from '../../../../ui/icons/award-icon';
import { lateDialogs } from '../../../../ui/modal/late-dialogs';
import type { BundleUpgradeInfo, BundleUpgradeModalData } from './bundle-upgrade-modal';

const NEXT_BUNDLES: Readonly<Partial<Record<string, FareBundleName.QIRER | FareBundleName.QIREST>>> = {
  [BundleCode.QIRA]: FareBundleName.QIRER,
  [BundleCode.QIRER]: FareBundleName.QIREST,
  [BundleCode.QIRER_UPGRADE]: FareBundleName.QIREST,
};

/** Tells a member that a guest can be upgraded to the next bundle. Shows nothing if there is no better bundle. */
@Component({
  selector: 'shared-manage-trip-bundle-upgrade',
  imports: [AwardIcon, ButtonsSecondary],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (nextBundle(); as bundle) {
      <div class="flex items-center gap-3 rounded-xl bg-tint p-3">
        <div class="min-w-0 flex-1 text-sm">
          <p class="font-semibold text-ink-navy">
            Way to go! You have {{ numberOfUpgrades() }} bundle {{ numberOfUpgrades() > 1 ? 'upgrades' : 'upgrade' }} you can use now.
          </p>
          <p>You're now eligible to sit in {{ bundle }}.</p>
        </div>
        <button
          type="button"
          sharedButtonsSecondary
          size="sm"
          class="shrink-0"
          [attr.aria-label]="'Upgrade ' + bundleUpgradeInfo().passengerName + ' to ' + bundle"
          (click)="openModal()"
        >
          <shared-award-icon width="18" height="18" />Upgrade
        </button>
      </div>
    }
  `,
})
export class BundleUpgradeCard {
  private readonly open = lateDialogs({ upgrade: () => import('./bundle-upgrade-modal').then((file) => file.BundleUpgradeModal) });

  readonly currentBundle = input.required<string>();
  readonly bundleUpgradeInfo = input.required<BundleUpgradeInfo>();
  readonly numberOfUpgrades = input.required<number>();

  protected readonly nextBundle = computed(() => NEXT_BUNDLES[this.currentBundle()]);

  protected openModal() {
    const upgradeType = this.nextBundle() === FareBundleName.QIRER ? 'qirer' : 'qirest';
    const data: BundleUpgradeModalData = { upgradeType, ...this.bundleUpgradeInfo() };
    void this.open('upgrade', { title: 'bundleUpgradeModal', autoFocus: 'dialog', data });
  }
}
