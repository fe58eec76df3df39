/*
 * Shows a fixed explanation with a link to support and a single button that closes the dialog. It
 * closes without a result, so the code that opened it doesn't try the same card again.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SharedLinks } from '../../../core/config/shared-links';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../../ui/buttons/hyperlink';
import { InformationCircle } from '../../../ui/icons/information-circle';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';
import { TrackClick } from '../../../ui/track-click/track-click';

/** Says that the card is already linked to another account. */
@Component({
  selector: 'shared-card-link-already-linked-modal',
  imports: [ButtonsPrimary, Hyperlink, InformationCircle, Modal, ModalAction, ModalIcon, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="This card is already linked.">
      <shared-information-circle sharedModalIcon class="text-primary" />
      <p>
        This Tavro Easy® Visa® card is already linked to a different Tavry Rewards® Account. Each card may only be linked to one Tavry
        Rewards Account.
      </p>
      <p class="mt-3">
        If you believe this is a mistake, please reach out to our Guest Harbor Team at
        <a sharedHyperlink target="_blank" rel="noopener" [href]="contact">{{ site }}/support</a>.
      </p>
      <button
        type="button"
        sharedModalAction
        sharedButtonsPrimary
        sharedTrackClick
        eventDetail="card-link-already-linked-modal-click"
        (click)="dialog.close()"
      >
        Go Back
      </button>
    </shared-modal>
  `,
})
export class CardLinkAlreadyLinkedModal {
  /**
   * Closing with no value gives undefined to whoever listens to closed. LinkCard retries only on
   * true.
   */
  protected readonly dialog = inject<DialogRef>(DialogRef);
  /**
   * Just the host name, so the visible link text has no protocol. The base link must be an
   * absolute URL, or the URL constructor throws while the component is being created.
   */
  protected readonly site = new URL(SharedLinks.BaseFlytavroLink).hostname;
  /**
   * Joined as plain text, so the slash between the two parts has to be in one of the constants.
   */
  protected readonly contact = SharedLinks.BaseFlytavroLink + SharedLinks.ContactSupportLink;
}
