import type { Booking } from '../../../core/model/booking/booking';
import { isAdult } from '../../../core/model/time/age';
import type { PageCompanion } from '../companion-choice';
import { travelDatesOf } from '../companion-choice';
import { TYPED_BY_HAND } from '../guest-form';

/** Who can answer for the booking: adults who can be written to, and whoever is signed in, also as a child. */
export function getContactsToShow(companions: readonly PageCompanion[], memberId: string | undefined, booking: Booking) {
  const { startDate, endDate } = travelDatesOf(booking);
  // Without a birthday they count as adults.
  const isGrownUp = ({ birthdate }: PageCompanion) => !birthdate || isAdult(birthdate, endDate ?? startDate, false);
  return companions.filter((companion) =>
    isGrownUp(companion) ? companion.emails?.some(({ address }) => address) : companion.id === memberId,
  );
}

/** The contact until the traveller says otherwise: whoever is signed in, else the first who is offered. */
export function getDefaultContactId(contacts: readonly PageCompanion[], memberId: string | undefined) {
  return (contacts.find(({ id }) => id === memberId) ?? contacts[0])?.id ?? TYPED_BY_HAND;
}
