/*
 * Shows a fixed text in a dialog and closes it at the tap of a button. The landing page loads it
 * lazily under the key 'connected' and opens it for the tile action 'tellConnected', so no state
 * is read here.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';

/** Shown when the traveller taps on wifi although it already works. */
@Component({
  selector: 'shared-feature-wifi-enabled-modal',
  imports: [ButtonsPrimary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal closeButtonMobileOnly title="You're connected!">
      <img sharedModalIcon class="mx-auto" src="/assets/icons/wifi-filled-sunset-pink.svg" width="48" height="48" alt="WiFi" />
      <p>
        Start binging your favorite show or scroll through social media from the comfort of your seat. Plus, enjoy unlimited free messaging.
      </p>
      <button type="button" sharedButtonsPrimary sharedModalAction class="w-full" (click)="closeButtonClicked()">Close</button>
    </shared-modal>
  `,
})
export class WifiEnabledModal {
  private readonly dialog = inject(DialogRef);

  protected closeButtonClicked() {
    // Closes without a result. The landing page ignores what the dialog returns, so nothing has to
    // be passed back.
    this.dialog.close();
  }
}
