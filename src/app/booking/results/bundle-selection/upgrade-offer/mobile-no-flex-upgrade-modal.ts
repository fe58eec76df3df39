/*
 * Wraps the Qira offer in the mobile modal layout without a header. Prices and flags are passed
 * through unchanged, and the offer's two outputs are turned into calls of the functions supplied
 * by the opener. The wrapper neither closes the modal nor keeps any state.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Observable } from 'rxjs';
import { ModalLayout } from '../../../../ui/modal/modal-layout';
import { NoFlexUpgradeModal } from './no-flex-upgrade-modal';

/** The Qira upgrade offer in a modal of the mobile app. */
@Component({
  selector: 'booking-mobile-no-flex-upgrade-modal',
  imports: [ModalLayout, NoFlexUpgradeModal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout noHeader whiteBackground headerTopPadding="0" headerBottomPadding="0">
      <shared-no-flex-upgrade-modal
        body-content
        perGuest
        [upgradePrice]="upgradePrice()"
        [carryOnPrice]="carryOnPrice()"
        [isPointsLoyalty]="isPointsLoyalty()"
        [hasNonVelmarFrame]="hasNonVelmarFrame()"
        (acceptClicked)="acceptClicked()()"
        (upgradeClicked)="upgradeClicked()()"
      />
    </booking-mobile-modal-layout>
  `,
})
export class MobileNoFlexUpgradeModal {
  readonly upgradePrice = input(0);
  /**
   * Handed on without subscribing, so the offer itself decides whether the price is requested.
   */
  readonly carryOnPrice = input<Observable<number>>();
  readonly isPointsLoyalty = input(false);
  readonly hasNonVelmarFrame = input(false);
  /**
   * A required function and not an output: the template reads it and then calls it.
   */
  readonly acceptClicked = input.required<() => void>();
  readonly upgradeClicked = input.required<() => void>();
}
