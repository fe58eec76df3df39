/*
 * Wraps the Qirer offer in the mobile modal layout without a header. It passes the price and the
 * flags on to the offer and answers its two outputs by calling the opener's functions. Closing the
 * modal is left to those functions.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ModalLayout } from '../../../../ui/modal/modal-layout';
import { QiraUpgradeModal } from './qira-upgrade-modal';

/** The Qirer upgrade offer in a modal of the mobile app. */
@Component({
  selector: 'booking-mobile-qira-upgrade-modal',
  imports: [ModalLayout, QiraUpgradeModal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout noHeader whiteBackground headerTopPadding="0" headerBottomPadding="0">
      <shared-qira-upgrade-modal
        body-content
        perGuest
        [upgradePrice]="upgradePrice()"
        [isPointsLoyalty]="isPointsLoyalty()"
        [hasNonVelmarFrame]="hasNonVelmarFrame()"
        [hasWifi]="hasWifi()"
        (acceptClicked)="acceptClicked()()"
        (upgradeClicked)="upgradeClicked()()"
      />
    </booking-mobile-modal-layout>
  `,
})
export class MobileQiraUpgradeModal {
  readonly upgradePrice = input(0);
  readonly isPointsLoyalty = input(false);
  readonly hasNonVelmarFrame = input(false);
  /**
   * Defaults to true like the offer's own input, so an opener must pass false for an aircraft
   * without wifi.
   */
  readonly hasWifi = input(true);
  readonly acceptClicked = input.required<() => void>();
  /**
   * Required, so that the upgrade button can't be left without an effect.
   */
  readonly upgradeClicked = input.required<() => void>();
}
