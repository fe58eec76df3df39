import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Flows } from '../../../core/model/booking/booking-codes';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';

const atCheckIn = {
  title: 'Confirm Auto-Assign Seats',
  text: "Not picky about where you sit? We're happy to assign your seat for you at no additional charge. Do you wish to continue?",
  choose: 'Choose Seats',
  goOn: 'Continue Without Seats',
};
const elsewhere = {
  title: 'Choose Your Seats',
  text: 'Guarantee where you sit by selecting seat assignments now. Otherwise, seats will be randomly assigned at check-in.',
  choose: 'Select Seats Now',
  goOn: 'Continue With Random Seats',
};

export const autoAssignTexts = (flow: Flows) => (flow === Flows.CheckIn ? atCheckIn : elsewhere);

/** Asks whether the guests want to continue without seats. */
@Component({
  selector: 'shared-confirm-auto-assign-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal alignment="start" [title]="texts.title">
      <p>{{ texts.text }}</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="selectSeats()">{{ texts.choose }}</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="confirmAutoAssign()">{{ texts.goOn }}</button>
    </shared-modal>
  `,
})
export class ConfirmAutoAssignModal {
  private readonly dialog = inject<DialogRef<{ confirmed: boolean }>>(DialogRef);
  protected readonly texts = autoAssignTexts(inject<Flows>(DIALOG_DATA));

  protected selectSeats() {
    this.dialog.close({ confirmed: false });
  }

  protected confirmAutoAssign() {
    this.dialog.close({ confirmed: true });
  }
}
