import type { Profile, User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { ADULT_PAX_TYPES } from '../../core/model/booking/booking-codes';
import { dateOfBirth } from '../../core/model/forms/age-rules';
import { isAdult } from '../../core/model/time/age';
import type { CompanionPick } from './guest-form';

/** The member or a saved contact, and the guest whose place they take. */
export interface PageCompanion extends Profile {
  /** -1 if they don't take anybody's place. */
  selectedPassengerIndex: number;
}

/** The departures of the first journey and, if there is one, the second. */
export const travelDatesOf = ({ journeys }: Pick<Booking, 'journeys'>) => ({
  startDate: journeys[0]?.designator.departure,
  endDate: journeys[1]?.designator.departure,
});

/** Everybody the traveller can pick: the member and the saved contacts. The member comes first, or last if still a child. */
export function getPageCompanions(user: User | null, contacts: readonly Profile[], booking: Booking): PageCompanion[] {
  const members = user ? [{ ...user.profile, loyaltyNumber: user.customerProgramNumber }] : [];
  const others = contacts.filter(({ id }, i) => id !== user?.profile.id && contacts.findIndex((each) => each.id === id) === i);
  const { startDate } = travelDatesOf(booking);
  const all = isAdult(user?.profile.birthdate, startDate, false) ? [...members, ...others] : [...others, ...members];
  return all.map((companion) => ({ ...companion, selectedPassengerIndex: -1 }));
}

export const companionOf = (companions: readonly PageCompanion[], passengerIndex: number) =>
  companions.find((companion) => companion.selectedPassengerIndex === passengerIndex);

/** Assigns a companion to a guest, or removes the current one. Returns the same list if nothing changes. */
export function pickCompanion(companions: readonly PageCompanion[], { passengerIndex, companionId }: CompanionPick) {
  const isThere = companions.some(({ id }) => id === companionId);
  const now = companionOf(companions, passengerIndex)?.id;
  if (now === (isThere ? companionId : undefined)) return companions;
  return companions.map((companion): PageCompanion => {
    if (companion.id === companionId) return { ...companion, selectedPassengerIndex: passengerIndex };
    return companion.selectedPassengerIndex === passengerIndex ? { ...companion, selectedPassengerIndex: -1 } : companion;
  });
}

/** The rule for a guest's birthday. Only companions who pass it are offered. */
export const birthdayRule = (guestType: string, isSaved: boolean, booking: Booking) => {
  const { startDate, endDate } = travelDatesOf(booking);
  return dateOfBirth(guestType, isSaved, startDate, endDate);
};

/**
 * The companions who can take a guest's place: those of the right age who aren't assigned to another guest. Without a birthday they count
 * as adults.
 */
export function getCompanionsToShow(companions: readonly PageCompanion[], passengerIndex: number, booking: Booking) {
  const guestType = booking.passengers[passengerIndex]?.value.passengerTypeCode ?? '';
  const rule = birthdayRule(guestType, false, booking);
  const isOfAge = ({ birthdate }: PageCompanion) =>
    birthdate ? !rule({ value: birthdate } as Parameters<typeof rule>[0]) : ADULT_PAX_TYPES.includes(guestType);
  return companions.filter((companion) => [-1, passengerIndex].includes(companion.selectedPassengerIndex) && isOfAge(companion));
}
