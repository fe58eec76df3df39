import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';

/** Sends the guests to the airport's counter. */
@Component({
  selector: 'shared-check-in-inhibited-modal',
  imports: [ButtonsPrimary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Can't Check In" alignment="start">
      <p>
        Sorry, we weren't able to check you in at this time. Please check in at the airport to receive boarding passes for all guests on
        this booking.
      </p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close()">Ok, Thanks</button>
    </shared-modal>
  `,
})
export class CheckInInhibitedModal {
  protected readonly dialog = inject<DialogRef>(DialogRef);
}
