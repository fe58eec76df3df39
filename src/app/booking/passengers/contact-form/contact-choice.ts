import type { Booking } from '../../../core/model/booking/booking';
import { isAdult } from '../../../core/model/time/age';
import type { PageCompanion } from '../companion-choice';
import { travelDatesOf } from '../companion-choice';
import { TYPED_BY_HAND } from '../guest-form';

/** Who can be the contact for the booking: adults with an e-mail address, and the signed-in member, even a child. */
export function getContactsToShow(companions: readonly PageCompanion[], memberId: string | undefined, booking: Booking) {
  const { startDate, endDate } = travelDatesOf(booking);
  // People without a birthday count as adults.
  const isGrownUp = ({ birthdate }: PageCompanion) => !birthdate || isAdult(birthdate, endDate ?? startDate, false);
  return companions.filter((companion) =>
    isGrownUp(companion) ? companion.emails?.some(({ address }) => address) : companion.id === memberId,
  );
}

/** The default contact: the signed-in member, or else the first person on offer. */
export function getDefaultContactId(contacts: readonly PageCompanion[], memberId: string | undefined) {
  return (contacts.find(({ id }) => id === memberId) ?? contacts[0])?.id ?? TYPED_BY_HAND;
}
