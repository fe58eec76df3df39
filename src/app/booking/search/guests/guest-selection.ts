import type { Profile } from '../../../core/model/account';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import { firstNameOf } from '../../../core/model/first-name';
import { isAdult, isChild, isInfant } from '../../../core/model/time/age';
import { dayOf } from '../../../core/model/time/calendar-day';

/** Adults are 13 and over, children 2 to 12. Lap infants are under 2 and have no seat. */
export interface GuestCounts {
  adultCount: number;
  childCount: number;
  infantCount: number;
}

/** The number of guests, and the companions whom the signed-in traveller has picked by name. */
export interface GuestSelection {
  guestCounts: GuestCounts;
  selectedCompanions: readonly Profile[];
}

export type GuestType = PAXTypes.ADT | PAXTypes.CHD | PAXTypes.INFT;

/** The first and last day of a trip ("YYYY-MM-DD"). */
export interface TripDays {
  first: string;
  last: string;
}

const MOST_OF_A_TYPE = 9;

const countNames = { [PAXTypes.ADT]: 'adultCount', [PAXTypes.CHD]: 'childCount', [PAXTypes.INFT]: 'infantCount' } as const;

export const countOf = (counts: GuestCounts, type: GuestType) => counts[countNames[type]];

export const guestTotal = ({ adultCount, childCount, infantCount }: GuestCounts) => adultCount + childCount + infantCount;

/**
 * The minimum and maximum number of guests of a type, given the others. This is the only place with the rule that each lap infant needs an
 * adult.
 */
function boundsOf(type: GuestType, { adultCount, infantCount }: GuestCounts) {
  if (type === PAXTypes.INFT) return { min: 0, max: adultCount };
  return { min: type === PAXTypes.ADT ? Math.max(1, infantCount) : 0, max: MOST_OF_A_TYPE };
}

/** Reduces counts from any source to what is allowed. Fewer adults may mean fewer lap infants. */
export function withinLimits({ adultCount, childCount, infantCount }: GuestCounts): GuestCounts {
  const counts = { adultCount: Math.min(adultCount, MOST_OF_A_TYPE), childCount: Math.min(childCount, MOST_OF_A_TYPE), infantCount };
  return { ...counts, infantCount: Math.min(infantCount, boundsOf(PAXTypes.INFT, counts).max) };
}

export const withCount = (counts: GuestCounts, type: GuestType, count: number) => withinLimits({ ...counts, [countNames[type]]: count });

/** Whether a companion can fly out as a lap infant, but turns 2 before the return flight. */
const outgrowsLap = ({ birthdate }: Profile, { first, last }: TripDays) =>
  !!birthdate && isInfant(birthdate, first) && !isInfant(birthdate, last);

/** Names the companions who need a seat, and cost more, only because they turn 2 during the trip. */
export const namesOfOutgrown = (companions: readonly Profile[], trip: TripDays) =>
  companions.filter((companion) => outgrowsLap(companion, trip)).map(firstNameOf);

/** The guest type of a companion on the trip: an adult if the birthday is unknown, undefined before birth. */
function guestTypeOf(companion: Profile, trip: TripDays): GuestType | undefined {
  const { birthdate } = companion;
  if (!birthdate || isAdult(birthdate, trip.first)) return PAXTypes.ADT;
  if (isChild(birthdate, trip.first) || outgrowsLap(companion, trip)) return PAXTypes.CHD;
  return isInfant(birthdate, trip.first) ? PAXTypes.INFT : undefined;
}

/** The picked companions on a lap. The youngest come first, because the others are the first to need a seat on later days. */
export const lapInfantsOf = ({ guestCounts, selectedCompanions }: GuestSelection, trip: TripDays) =>
  selectedCompanions
    .filter((companion) => guestTypeOf(companion, trip) === PAXTypes.INFT)
    .sort((one, other) => dayOf(other.birthdate) - dayOf(one.birthdate))
    .slice(0, guestCounts.infantCount);

/** The guest type that a companion counts as. A picked infant without a lap has a child's seat. */
function placeOf(companion: Profile, selection: GuestSelection, trip: TripDays) {
  const type = guestTypeOf(companion, trip);
  const isSeated = type === PAXTypes.INFT && isPicked(selection, companion) && !lapInfantsOf(selection, trip).some(isSame(companion));
  return isSeated ? PAXTypes.CHD : type;
}

/** The counts the traveller can choose from. Adults and children picked by name can't be removed with the counter. */
export function limitsOf(type: GuestType, selection: GuestSelection, trip: TripDays) {
  const { min, max } = boundsOf(type, selection.guestCounts);
  const picked = selection.selectedCompanions.filter((companion) => placeOf(companion, selection, trip) === type).length;
  return { min: type === PAXTypes.INFT ? min : Math.max(min, picked), max };
}

/** Drops the picked companions who no longer fit the counts. */
export function fitCompanions(selection: GuestSelection, trip: TripDays): GuestSelection {
  const { guestCounts, selectedCompanions } = selection;
  const places = { ...guestCounts };
  const hasPlace = (companion: Profile) => {
    const type = placeOf(companion, selection, trip);
    return !!type && places[countNames[type]]-- > 0;
  };
  return { guestCounts, selectedCompanions: selectedCompanions.filter(hasPlace) };
}

/** Applies new counts. Whoever loses a lap stays at home, and doesn't take an older child's seat. */
function recount(selection: GuestSelection, guestCounts: GuestCounts, trip: TripDays): GuestSelection {
  const withoutLap = lapInfantsOf(selection, trip).slice(guestCounts.infantCount);
  const selectedCompanions = selection.selectedCompanions.filter((companion) => !withoutLap.includes(companion));
  return fitCompanions({ guestCounts, selectedCompanions }, trip);
}

export const changeCount = (selection: GuestSelection, type: GuestType, count: number, trip: TripDays) =>
  recount(selection, withCount(selection.guestCounts, type, count), trip);

const isSame = (companion: Profile) => (each: Profile) => each.id === companion.id;

export const isPicked = ({ selectedCompanions }: GuestSelection, companion: Profile) => selectedCompanions.some(isSame(companion));

/** Whether the companion can be added or removed. */
export function canToggleCompanion(selection: GuestSelection, companion: Profile, trip: TripDays) {
  const type = placeOf(companion, selection, trip);
  if (!type) return false;
  const count = countOf(selection.guestCounts, type);
  const { min, max } = boundsOf(type, selection.guestCounts);
  return isPicked(selection, companion) ? count > min : count < max;
}

/** Adds a companion as another guest, or removes one. */
export function toggleCompanion(selection: GuestSelection, companion: Profile, trip: TripDays): GuestSelection {
  const type = placeOf(companion, selection, trip);
  if (!type || !canToggleCompanion(selection, companion, trip)) return selection;
  const { guestCounts, selectedCompanions } = selection;
  const wasPicked = isPicked(selection, companion);
  return {
    guestCounts: withCount(guestCounts, type, countOf(guestCounts, type) + (wasPicked ? -1 : 1)),
    selectedCompanions: wasPicked ? selectedCompanions.filter(({ id }) => id !== companion.id) : [...selectedCompanions, companion],
  };
}

/** Recounts the picked companions by their ages on the new dates. `isShortOfAdults` means that a lap infant no longer has an adult. */
export function moveToDays(selection: GuestSelection, from: TripDays, to: TripDays) {
  const { guestCounts, selectedCompanions } = selection;
  const moved = { ...guestCounts };
  const laps = () => boundsOf(PAXTypes.INFT, moved).max;
  for (const companion of selectedCompanions) {
    const [before, after] = [placeOf(companion, selection, from), guestTypeOf(companion, to)];
    if (!before || !after || before === after || guestTypeOf(companion, from) === after) continue;
    // A child who is an infant on the new dates keeps the seat if no adult has a free lap.
    if (after === PAXTypes.INFT && moved.infantCount >= laps()) continue;
    moved[countNames[after]] = Math.min(moved[countNames[after]] + 1, MOST_OF_A_TYPE);
    moved[countNames[before]] = Math.max(moved[countNames[before]] - 1, 0);
  }
  const isShortOfAdults = moved.infantCount > laps();
  return { selection: recount({ guestCounts: moved, selectedCompanions }, withinLimits(moved), to), isShortOfAdults };
}
