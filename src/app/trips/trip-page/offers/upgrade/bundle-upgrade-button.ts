/*
 * Shows a small button that names the guest and the next bundle for screen readers, and opens the
 * upgrade dialog on a click. Both the name and the kind of upgrade are derived from the current
 * bundle, and the parent supplies the rest of the dialog's data.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { lateDialogs } from '../../../../ui/modal/late-dialogs';
import type { BundleUpgradeInfo, BundleUpgradeModalData } from './bundle-upgrade-modal';
import { nextBundleOf, upgradeTypeOf } from './next-bundle';

/** Opens the comparison of a guest's bundle with the next one, where the upgrade can be redeemed. */
@Component({
  selector: 'app-bundle-upgrade-button',
  imports: [ButtonsSecondary],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <button
      type="button"
      sharedButtonsSecondary
      size="sm"
      [attr.aria-label]="'Upgrade ' + bundleUpgradeInfo().passengerName + ' to ' + nextBundle()"
      (click)="openModal()"
    >
      Upgrade
    </button>
  `,
})
export class BundleUpgradeButton {
  /**
   * The dynamic import keeps the dialog out of the code that is loaded with the button.
   */
  private readonly open = lateDialogs({ upgrade: () => import('./bundle-upgrade-modal').then((file) => file.BundleUpgradeModal) });

  readonly currentBundle = input.required<string>();
  readonly bundleUpgradeInfo = input.required<BundleUpgradeInfo>();

  protected readonly nextBundle = computed(() => nextBundleOf(this.currentBundle()));

  protected openModal() {
    const upgradeType = upgradeTypeOf(this.currentBundle());
    // A bundle without an upgrade type has nothing to compare, so the click does nothing.
    if (!upgradeType) return;
    const data: BundleUpgradeModalData = { upgradeType, ...this.bundleUpgradeInfo() };
    void this.open('upgrade', { title: 'bundleUpgradeModal', autoFocus: 'dialog', data });
  }
}
