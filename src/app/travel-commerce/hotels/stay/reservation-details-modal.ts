/*
 * Wraps the reservation details in a modal that fills the screen on mobile, passing on the hotel
 * it receives as dialog data.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { InformationCircle } from '../../../ui/icons/information-circle';
import { Modal } from '../../../ui/modal/modal';
import { ModalIcon } from '../../../ui/modal/modal-icon';
import type { HotelProperty } from '../hotel-property';
import { HotelReservationDetails } from './hotel-reservation-details';

/** A dialog with the details of the chosen room. */
@Component({
  selector: 'shared-hotel-reservation-details-modal',
  imports: [HotelReservationDetails, InformationCircle, Modal, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal alignment="start" mobileFullScreen="full" title="Room Info, Policies and Details">
      <shared-information-circle sharedModalIcon class="text-primary" />
      <shared-hotel-reservation-details [hotel]="hotel" />
    </shared-modal>
  `,
})
export class ReservationDetailsModal {
  /**
   * The opener must pass an object with a hotel property, not the hotel itself. It is read once
   * when the dialog is created, so a hotel chosen later does not replace the one shown here.
   */
  protected readonly hotel = inject<{ hotel: HotelProperty }>(DIALOG_DATA).hotel;
}
