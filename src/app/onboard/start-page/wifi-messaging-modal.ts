/*
 * Shows a fixed text about messaging and closes at the tap of a button. The landing page loads it
 * lazily under the key 'messaging' and opens it when messaging access is anything but NO_ACCESS.
 * Without that access, the same tap leads to the sponsors instead.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';

/** Shown when the traveller taps on messaging although it already works. */
@Component({
  selector: 'shared-feature-wifi-messaging-modal',
  imports: [ButtonsPrimary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal closeButtonMobileOnly title="You're good to go!">
      <img sharedModalIcon class="mx-auto" src="/assets/icons/messaging-sunset-pink.svg" width="48" height="48" alt="Messaging" />
      <p>Stay connected to family and friends using your favorite messaging app.</p>
      <p class="mt-3">Looking for more?<br />Check out our high-speed WiFi.</p>
      <button type="button" sharedButtonsPrimary sharedModalAction class="w-full" (click)="closeButtonClicked()">Close</button>
    </shared-modal>
  `,
})
export class WifiMessagingModal {
  private readonly dialog = inject(DialogRef);

  protected closeButtonClicked() {
    // Returns no result, as the landing page doesn't wait for one.
    this.dialog.close();
  }
}
