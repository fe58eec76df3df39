import type { Profile } from '../model/account';
import type { Booking, Passenger } from '../model/booking/booking';
import { ADULT_PAX_TYPES, PAXTypes } from '../model/booking/booking-codes';
import { isAdult, isChild, isInfant } from '../model/time/age';
import type { DateLike } from '../model/time/calendar-day';

type Maybe<T> = T | null | undefined;
/** The signed-in traveller or a saved contact. */
type Companion = Profile;

/** A guest, and the companion who was found to be that guest. */
export interface MatchedGuest extends Passenger {
  profileId?: string;
}

export function getPassengerTypeString(type: Maybe<string>) {
  if (ADULT_PAX_TYPES.includes(type ?? '')) return 'Adult';
  return type === PAXTypes.CHD ? 'Child' : 'Infant';
}

/** Sorts companions by their age on a day. The signed-in traveller comes first; who has no birthday is taken for an adult. */
export function filterCompanionsByPaxType<T extends Companion>(companions: Maybe<readonly T[]>, day: DateLike, profileId?: Maybe<string>) {
  const member = companions?.find(({ id }) => id === profileId);
  const others = (companions ?? []).filter((companion) => companion !== member);
  const bandOf = ({ birthdate }: T) => [isAdult, isChild, isInfant].find((isOfAge) => isOfAge(birthdate, day, false));
  const inBand = (band: typeof isChild) => others.filter((companion) => bandOf(companion) === band);
  const bands = { adultCompanions: inBand(isAdult), childCompanions: inBand(isChild), infantCompanions: inBand(isInfant) };
  if (member) (bandOf(member) === isAdult ? bands.adultCompanions : bands.childCompanions).unshift(member);
  return bands;
}

/** Takes the companion who is this guest out of the list; a guest without a name yet is simply the next one. */
export function getNextPax<T extends Companion>(companions: Maybe<T[]>, { name }: Passenger): T | null {
  const isNamed = name?.first || name?.last;
  const index = isNamed ? (companions ?? []).findIndex(({ firstName, lastName }) => firstName === name.first && lastName === name.last) : 0;
  return (index >= 0 && companions?.splice(index, 1)[0]) || null;
}

/** Names the guest after the companion. The words for a guest without a name are what seat map and seats page know such guests by. */
export function updatePassengerValues(guest: MatchedGuest, companion: Maybe<Companion>) {
  guest.name = {
    first: companion?.firstName || guest.name?.first || getPassengerTypeString(guest.passengerTypeCode),
    last: companion?.lastName || guest.name?.last || 'Guest',
  };
  guest.profileId = companion?.id;
}

/** Copies of the booking's guests, in its order, with the companions found among them. */
export function getTransformedPassengers(
  booking: Maybe<Booking>,
  companions: Maybe<readonly Companion[]>,
  profileId?: Maybe<string>,
): MatchedGuest[] {
  const lastDeparture = booking?.journeys?.at(-1)?.designator.departure;
  const { adultCompanions, childCompanions, infantCompanions } = filterCompanionsByPaxType(companions, lastDeparture, profileId);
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
