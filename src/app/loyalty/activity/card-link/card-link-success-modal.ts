/*
 * Confirms the link and leads on to booking. Where that is comes from the shared CardLinkService,
 * so the dialog needs no input from the code that opens it.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { AwardIcon } from '../../../ui/icons/award-icon';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';
import { TrackClick } from '../../../ui/track-click/track-click';
import { CardLinkService } from './card-link-service';

/** Says that the card is linked. */
@Component({
  selector: 'shared-card-link-success-modal',
  imports: [AwardIcon, ButtonsPrimary, Modal, ModalAction, ModalIcon, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Way to go!">
      <shared-award-icon sharedModalIcon class="text-primary" width="40" height="40" />
      <p>
        Congratulations! You've linked your Tavro Easy® Visa Signature® Card to your Tavry Rewards® account. Enjoy your perks on your next
        trip.
      </p>
      <button
        type="button"
        sharedModalAction
        sharedButtonsPrimary
        sharedTrackClick
        eventDetail="card-link-success-modal-book-trip-click"
        (click)="book()"
      >
        Book a Trip
      </button>
    </shared-modal>
  `,
})
export class CardLinkSuccessModal {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly router = inject(Router);
  /**
   * Needed here for its route alone. The linking is over by the time this dialog opens.
   */
  private readonly cardLink = inject(CardLinkService);

  /**
   * Closes first, without a result, so LinkCard doesn't take it for a retry. The route is read at
   * the moment of the click, so a value set after the dialog opened still counts.
   */
  protected book() {
    this.dialog.close();
    void this.router.navigateByUrl(this.cardLink.bookingRoute);
  }
}
