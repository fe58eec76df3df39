import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';

export interface BoardingPassErrorChoice {
  tryAgain?: true;
  goToMyTrips?: true;
}

/** Tells the traveller that there are no passes to show, and asks how to go on. */
@Component({
  selector: 'shared-boarding-pass-error-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Unable to Load Boarding Passes" alignment="start">
      <p>Something went wrong on our end. Please wait a few minutes and try again.</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close({ tryAgain: true })">Try Again</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close({ goToMyTrips: true })">Go to My Trips</button>
    </shared-modal>
  `,
})
export class BoardingPassErrorModal {
  protected readonly dialog = inject<DialogRef<BoardingPassErrorChoice>>(DialogRef);
}
