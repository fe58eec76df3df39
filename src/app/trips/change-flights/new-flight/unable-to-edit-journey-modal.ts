/*
 * A dead end with a fixed message: it takes no data and gives no answer. The modal's own close
 * button is turned off, which leaves the one button in the template to call closeModal.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { InfoOutline } from '../../../ui/icons/info-outline';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';

/**
 * Exported apart from the component, so the same wording can be used without opening the dialog.
 */
export const UNABLE_TO_EDIT =
  'Changes to this itinerary are not possible. If your travel plans have changed, you may cancel any unused flights and complete a new reservation.';

/** Explains that a flight can't be changed in the app. */
@Component({
  selector: 'unable-to-edit-journey-modal',
  imports: [ButtonsPrimary, InfoOutline, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Unable to make changes" alignment="center" [closeButton]="false">
      <shared-info-outline sharedModalIcon class="mx-auto" [width]="40" [height]="40" color="#1F74DF" />
      <p>{{ text }}</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="closeModal()">Ok, I Understand</button>
    </shared-modal>
  `,
})
export class UnableToEditJourneyModal {
  private readonly dialog = inject(DialogRef);
  protected readonly text = UNABLE_TO_EDIT;

  protected closeModal() {
    // Closes without a result, so an opener can learn only that the dialog has closed, not which
    // choice was made.
    this.dialog.close();
  }
}
