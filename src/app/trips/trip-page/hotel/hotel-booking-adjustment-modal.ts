/*
 * Shows a dialog that sends the traveller to the hotel's support line for changing or cancelling a
 * room. The phone number and the confirmation number both arrive as the dialog's data, so the
 * component makes no request of its own and holds no state that changes.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroPhone } from '@ng-icons/heroicons/outline';
import { Modal } from '../../../ui/modal/modal';

/** Explains how to change a hotel room that was booked with a trip. */
@Component({
  selector: 'shared-hotel-booking-adjustment-modal',
  imports: [Modal, NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Hotel Booking Adjustment Info">
      <p>
        Hotels are managed by our partners and must be updated separately. To make changes or cancel your hotel reservation, please contact
        them directly:
      </p>
      <p class="mt-4 font-semibold">Hotel Support</p>
      <a
        class="inline-flex min-h-11 items-center gap-2 text-primary-dark underline underline-offset-2"
        [href]="'tel:' + data.hotelSupportPhone"
        ><ng-icon size="20" [svg]="phone" />{{ data.hotelSupportPhone }}</a
      >
      <p class="mt-2">Be sure to have your hotel confirmation number ready: {{ data.confirmationNumber }}</p>
    </shared-modal>
  `,
})
export class HotelBookingAdjustmentModal {
  /**
   * The type argument isn't checked at run time. Whoever opens the dialog must pass both fields,
   * as HotelTab does.
   */
  protected readonly data = inject<{ hotelSupportPhone: string; confirmationNumber: string }>(DIALOG_DATA);
  protected readonly phone = heroPhone;
}
