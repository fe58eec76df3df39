/*
 * Explains a mismatch between the cardmember and the account, and offers no retry, as the same
 * code would meet the same account details again. CardLinkService leads here with the result
 * 'fail', which it gives for two different refusal codes.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { InformationCircle } from '../../../ui/icons/information-circle';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';
import { TrackClick } from '../../../ui/track-click/track-click';

/** Says that the card belongs to somebody else. */
@Component({
  selector: 'shared-card-link-matching-fail-modal',
  imports: [ButtonsPrimary, InformationCircle, Modal, ModalAction, ModalIcon, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Name and/or date of birth do not match.">
      <shared-information-circle sharedModalIcon class="text-primary" />
      <p>
        The cardmember's name and/or date of birth do not match the Tavry Rewards® Account. Please ensure that you're logged in to the right
        account and that your account details match exactly.
      </p>
      <button
        type="button"
        sharedModalAction
        sharedButtonsPrimary
        sharedTrackClick
        eventDetail="card-link-matching-fail-modal-click"
        (click)="dialog.close()"
      >
        Go Back
      </button>
    </shared-modal>
  `,
})
export class CardLinkMatchingFailModal {
  /**
   * Closed without a value, so LinkCard neither sends again nor resets its form. The code stays in
   * the field for the member to look at.
   */
  protected readonly dialog = inject<DialogRef>(DialogRef);
}
