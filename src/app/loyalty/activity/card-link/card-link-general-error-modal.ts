/*
 * Offers another attempt after a failure and reports the member's choice through the dialog's
 * result. It sends nothing itself: LinkCard waits for the dialog to close and then links again
 * with the code that is still in its form.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { InformationCircle } from '../../../ui/icons/information-circle';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';
import { TrackClick } from '../../../ui/track-click/track-click';

/** Says that linking the card failed for a reason that the member can't fix. Returns true if the member wants to try again. */
@Component({
  selector: 'shared-card-link-general-error-modal',
  imports: [ButtonsPrimary, InformationCircle, Modal, ModalAction, ModalIcon, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Something's not quite right.">
      <shared-information-circle sharedModalIcon class="text-primary" />
      <p>Something went wrong on our end. Please try again in a few minutes.</p>
      <button
        type="button"
        sharedModalAction
        sharedButtonsPrimary
        sharedTrackClick
        eventDetail="card-link-general-error-modal-click"
        (click)="dialog.close(true)"
      >
        Try Again
      </button>
    </shared-modal>
  `,
})
export class CardLinkGeneralErrorModal {
  /**
   * The button closes with the value true, which LinkCard compares strictly. Any other result,
   * such as undefined, ends the attempt, so a changed value here would silently turn the retry
   * off.
   */
  protected readonly dialog = inject<DialogRef>(DialogRef);
}
