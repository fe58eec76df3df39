import { isRestrictedPassengerConfiguration } from '../../core/guests/young-travelers';
import type { Booking } from '../../core/model/booking/booking';
import { typedName } from '../../core/model/forms/typed-name';
import type { GuestFormValue } from './guest-form';

/** Why the guests can't be saved yet, shown in a dialog. */
export interface GuestAlert {
  /** The dialog's name for analytics. */
  modalName: 'duplicateNameAlert' | 'youngTravelerAlertModal';
  header: string;
  message: string;
}

/** Errors of the group as a whole, such as two guests with the same name. Needs the raw values, because locked fields count too. */
export function findGuestAlert(
  booking: Booking,
  forms: readonly Pick<GuestFormValue, 'firstName' | 'lastName' | 'dateOfBirth'>[],
): GuestAlert | null {
  const names = forms.map(({ firstName, lastName }) => `${typedName(firstName)} ${typedName(lastName)}`);
  if (new Set(names).size < names.length)
    return {
      modalName: 'duplicateNameAlert',
      header: 'This Reservation Contains a Duplicate Name',
      message:
        "Please add a suffix such as PhD, Jr, or III to the duplicate name. The suffix does not need to appear on the Guest's ID and will not impact security clearance.",
    };
  const restriction = isRestrictedPassengerConfiguration(booking, forms);
  return restriction && { modalName: 'youngTravelerAlertModal', header: 'Young Traveler flying solo?', message: restriction.message };
}
