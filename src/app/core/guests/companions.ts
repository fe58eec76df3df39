import type { Profile } from '../model/account';
import { TravelDocumentType } from '../model/account';
import type { Booking, Passenger } from '../model/booking/booking';
import { ADULT_PAX_TYPES, PAXTypes } from '../model/booking/booking-codes';
import type { Maybe } from '../model/maybe';
import { isAdult, isChild, isInfant } from '../model/time/age';
import type { DateLike } from '../model/time/calendar-day';

/** The signed-in traveller or a saved contact. */
type Companion = Profile;

/** A guest, with the profile of the companion who matches them. */
export interface MatchedGuest extends Passenger {
  profileId?: string;
}

/** A companion as the device keeps them until the payment, which shows only the known traveler number. */
export const withoutPassports = <T extends Companion>(companion: T): T => ({
  ...companion,
  travelDocuments: companion.travelDocuments?.filter(({ documentTypeCode }) => documentTypeCode === (TravelDocumentType.K as string)),
});

export function getPassengerTypeString(type: Maybe<string>) {
  if (ADULT_PAX_TYPES.includes(type ?? '')) return 'Adult';
  return type === PAXTypes.CHD ? 'Child' : 'Infant';
}

/**
 * Groups companions by their age on the given day. The signed-in traveller comes first, and companions without a birthday count as adults.
 */
export function filterCompanionsByPaxType<T extends Companion>(companions: Maybe<readonly T[]>, day: DateLike, profileId?: Maybe<string>) {
  const member = companions?.find(({ id }) => id === profileId);
  const others = (companions ?? []).filter((companion) => companion !== member);
  const bandOf = ({ birthdate }: T) => [isAdult, isChild, isInfant].find((isOfAge) => isOfAge(birthdate, day, false));
  const inBand = (band: typeof isChild) => others.filter((companion) => bandOf(companion) === band);
  const bands = { adultCompanions: inBand(isAdult), childCompanions: inBand(isChild), infantCompanions: inBand(isInfant) };
  if (member) (bandOf(member) === isAdult ? bands.adultCompanions : bands.childCompanions).unshift(member);
  return bands;
}

/** Removes the companion who matches the guest from the list and returns them. A guest without a name gets the next companion. */
export function getNextPax<T extends Companion>(companions: Maybe<T[]>, { name }: Passenger): T | null {
  const isNamed = name?.first || name?.last;
  const index = isNamed ? (companions ?? []).findIndex(({ firstName, lastName }) => firstName === name.first && lastName === name.last) : 0;
  return (index >= 0 && companions?.splice(index, 1)[0]) || null;
}

/** Gives the guest the companion's name. The seat map and the seats page recognise guests without a name by the placeholder. */
export function updatePassengerValues(guest: MatchedGuest, companion: Maybe<Companion>) {
  guest.name = {
    first: companion?.firstName || guest.name?.first || getPassengerTypeString(guest.passengerTypeCode),
    last: companion?.lastName || guest.name?.last || 'Guest',
  };
  guest.profileId = companion?.id;
}

/** Copies of the booking's guests, in the same order, matched with the companions. */
export function getTransformedPassengers(
  booking: Maybe<Booking>,
  companions: Maybe<readonly Companion[]>,
  profileId?: Maybe<string>,
): MatchedGuest[] {
  // The airline sells fares by the age on the first flight.
  const departure = booking?.journeys?.[0]?.designator.departure;
  const { adultCompanions, childCompanions, infantCompanions } = filterCompanionsByPaxType(companions, departure, profileId);
  return (booking?.passengers ?? []).map(({ value }) => {
    const guest: MatchedGuest = structuredClone(value);
    if (ADULT_PAX_TYPES.includes(guest.passengerTypeCode ?? '')) updatePassengerValues(guest, getNextPax(adultCompanions, guest));
    else if (guest.passengerTypeCode === PAXTypes.CHD) {
      // A child with a seat may be under 2.
      updatePassengerValues(guest, getNextPax(childCompanions, guest) ?? getNextPax(infantCompanions, guest));
    }
    return guest;
  });
}
