/*
 * Shows a dialog whose only way out is its button, and which hands nothing back when it closes.
 * The payment page opens it after a refusal because of a changed booking, waits for it to close
 * and then opens the start page itself.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';

/** Says that nothing was charged, because the trip has changed in the meantime, perhaps through the same purchase on another device. */
@Component({
  selector: 'shared-feature-wifi-already-purchased-modal',
  imports: [ButtonsPrimary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="WiFi Status" disableClose [closeButton]="false">
      <img sharedModalIcon class="mx-auto" src="/assets/icons/wifi-filled-sunset-pink.svg" width="48" height="48" alt="WiFi" />
      <h4 class="mb-2">Your payment hasn't been processed.</h4>
      <p>
        It's possible you are already connected or you may have to resubmit your payment. Please visit our Onboard Experience homepage to
        check your WiFi status or try again.
      </p>
      <button type="button" sharedButtonsPrimary sharedModalAction class="w-full" (click)="closeButtonClicked()">Go to Homepage</button>
    </shared-modal>
  `,
})
export class WifiAlreadyPurchasedModal {
  private readonly dialog = inject(DialogRef);

  /**
   * Closes without a result and doesn't navigate. The button's promise of the homepage is kept by
   * whoever opened the dialog and waits for its end.
   */
  protected closeButtonClicked() {
    this.dialog.close();
  }
}
