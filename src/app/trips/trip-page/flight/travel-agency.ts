import { GDS_CODES } from '../../../core/model/booking/booking-codes';
import { AlertModal } from '../../../ui/modal/alert-modal';
import type { DialogService } from '../../../ui/modal/dialog-service';
import type { LoadedTrip } from '../../trip/trip-service';

/** Whether a travel agency sold the trip. Only the agency can then cancel it or remove a guest. */
export const isSoldByAgency = ({ booking, gdsBooking }: Pick<LoadedTrip, 'booking' | 'gdsBooking'>) =>
  gdsBooking || GDS_CODES.includes(booking.systemCode ?? '');

export function showTravelAgencyModal(dialogs: DialogService) {
  const dialog = dialogs.open(AlertModal, {
    title: 'travelAgencyChangeAlertModal',
    data: {
      title: 'Contact Your Travel Agency',
      text: 'To cancel or change this reservation, please contact the travel agency that booked your flight.',
      buttons: [{ text: 'Okay', primary: true, callback: () => dialog.close() }],
    },
  });
}
