import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { Profile } from '../../core/model/account';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { InformationCircleIcon } from '../../ui/icons/information-circle-icon';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';
import { TrackClick } from '../../ui/track-click/track-click';

/** Explains that a companion with an account has to make changes there. */
@Component({
  selector: 'unable-to-make-changes-companion-modal',
  imports: [ButtonsPrimary, InformationCircleIcon, Modal, ModalAction, ModalIcon, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Unable to make changes" [closeButton]="false">
      <div sharedModalIcon class="grid place-items-center text-primary"><shared-information-circle-icon /></div>
      <p>
        To update the information for this saved companion, {{ companion.firstName }} {{ companion.lastName }} will need to login and make
        changes from their account. Once they've updated their account, the changes will automatically appear here.
      </p>
      <button type="button" sharedModalAction sharedButtonsPrimary sharedTrackClick (click)="dialog.close()">Ok, I Understand</button>
    </shared-modal>
  `,
})
export class UnableToMakeChangesCompanionModal {
  protected readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly companion = inject<{ companion: Profile }>(DIALOG_DATA).companion;
}
