import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Modal } from '../../ui/modal/modal';

/** Shown to a traveller whose new card can't pay for this trip yet. */
@Component({
  selector: 'shared-instant-credit-unavailable-modal',
  imports: [Modal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal alignment="start" mobileFullScreen="full" [extraClasses]="['sm:w-[700px]']">
      <h3 id="modal-title" class="mb-3 pe-8 text-2xl">Congratulations, <span class="text-primary">you're approved!</span></h3>
      <p>
        You've been approved for the Tavro Easy<sup>®</sup> Visa credit card, but there seems to be an error with the card number.
        <br /><br />
        Please wait for your card to come in the mail and add it to your profile to use for future bookings.
      </p>
    </shared-modal>
  `,
})
export class InstantCreditUnavailableModal {}
