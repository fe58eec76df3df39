/*
 * A question with two answers. The opener passes the amount as the dialog's data and learns the
 * answer from the value that the dialog closes with. "Go Back" closes it without a value, so the
 * opener must take anything but true as a no. Nothing is changed or paid here. The amount is put
 * behind the dollar sign without formatting, so 1250 reads "$1250", and any rounding must happen
 * before the dialog opens.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { AlertIcon } from '../../../ui/icons/alert-icon';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';

/**
 * Says that the flight that stays becomes more expensive with the new one, and shows the total due. It closes with `true` if the traveller
 * accepts.
 */
@Component({
  selector: 'booking-mobile-adjust-journey-price-change-mobile-modal',
  imports: [AlertIcon, ButtonsPrimary, ButtonsSecondary, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Roundtrip Price Adjustment">
      <ui-alert-icon sharedModalIcon class="mx-auto" [width]="48" [height]="48" />
      <div class="flex flex-col gap-3">
        <p>Changing one flight in your roundtrip reservation will adjust the prices for both.</p>
        <p>
          The total amount due in order to complete this change is <b>{{ '$' + newPrice }}</b>. Would you like to continue?
        </p>
      </div>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close(true)">Continue</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close()">Go Back</button>
    </shared-modal>
  `,
})
export class PriceChangeModal {
  /** In whole dollars. */
  protected readonly newPrice = inject<number>(DIALOG_DATA);
  /**
   * Protected rather than private, because both buttons in the template close the dialog directly.
   */
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
}
