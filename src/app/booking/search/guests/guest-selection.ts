import type { Profile } from '../../../core/model/account';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import { isAdult, isChild, isInfant } from '../../../core/model/time/age';

/** Adults are 13 and over, children 2 to 12; lap infants are under 2 and have no seat. */
export interface GuestCounts {
  adultCount: number;
  childCount: number;
  infantCount: number;
}

/** How many travel, and which of them the signed-in traveller has picked by name. */
export interface GuestSelection {
  guestCounts: GuestCounts;
  selectedCompanions: readonly Profile[];
}

export type GuestType = PAXTypes.ADT | PAXTypes.CHD | PAXTypes.INFT;

/** The days on which a trip begins and ends ("YYYY-MM-DD"). */
export interface TripDays {
  first: string;
  last: string;
}

const MOST_OF_A_TYPE = 9;

const countNames = { [PAXTypes.ADT]: 'adultCount', [PAXTypes.CHD]: 'childCount', [PAXTypes.INFT]: 'infantCount' } as const;

export const countOf = (counts: GuestCounts, type: GuestType) => counts[countNames[type]];

export const totalOf = ({ adultCount, childCount, infantCount }: GuestCounts) => adultCount + childCount + infantCount;

/** How few and how many guests of a type there may be beside the others. Here alone stands the infant rule: to each lap infant an adult. */
function boundsOf(type: GuestType, { adultCount, infantCount }: GuestCounts) {
  if (type === PAXTypes.INFT) return { min: 0, max: adultCount };
  return { min: type === PAXTypes.ADT ? Math.max(1, infantCount) : 0, max: MOST_OF_A_TYPE };
}

/** Takes off what is too many, wherever the counts come from. Fewer adults may mean fewer lap infants. */
export function withinLimits({ adultCount, childCount, infantCount }: GuestCounts): GuestCounts {
  const counts = { adultCount: Math.min(adultCount, MOST_OF_A_TYPE), childCount: Math.min(childCount, MOST_OF_A_TYPE), infantCount };
  return { ...counts, infantCount: Math.min(infantCount, boundsOf(PAXTypes.INFT, counts).max) };
}

export const withCount = (counts: GuestCounts, type: GuestType, count: number) => withinLimits({ ...counts, [countNames[type]]: count });

/** Whether a companion could fly out on a lap, but turns 2 before the way back. */
export const outgrowsLap = ({ birthdate }: Profile, { first, last }: TripDays) =>
  !!birthdate && isInfant(birthdate, first) && !isInfant(birthdate, last);

/** As what a companion flies: an adult while the birthday is unknown, nothing before being born. */
function guestTypeOf(companion: Profile, trip: TripDays): GuestType | undefined {
  const { birthdate } = companion;
  if (!birthdate || isAdult(birthdate, trip.first)) return PAXTypes.ADT;
  if (isChild(birthdate, trip.first) || outgrowsLap(companion, trip)) return PAXTypes.CHD;
  return isInfant(birthdate, trip.first) ? PAXTypes.INFT : undefined;
}

/** Between which counts the traveller may choose. Adults and children who were picked by name stay counted. */
export function limitsOf(type: GuestType, { guestCounts, selectedCompanions }: GuestSelection, trip: TripDays) {
  const { min, max } = boundsOf(type, guestCounts);
  const picked = selectedCompanions.filter((companion) => guestTypeOf(companion, trip) === type).length;
  return { min: type === PAXTypes.INFT ? min : Math.max(min, picked), max };
}

/** Lets go of those companions for whom the counts have no place any more. */
export function fitCompanions({ guestCounts, selectedCompanions }: GuestSelection, trip: TripDays): GuestSelection {
  const places = { ...guestCounts };
  const hasPlace = (companion: Profile) => {
    const type = guestTypeOf(companion, trip);
    return !!type && places[countNames[type]]-- > 0;
  };
  return { guestCounts, selectedCompanions: selectedCompanions.filter(hasPlace) };
}

export const isPicked = ({ selectedCompanions }: GuestSelection, { id }: Profile) => selectedCompanions.some((each) => each.id === id);

/** Whether the companion's guest may come or go. */
export function canToggleCompanion(selection: GuestSelection, companion: Profile, trip: TripDays) {
  const type = guestTypeOf(companion, trip);
  if (!type) return false;
  const count = countOf(selection.guestCounts, type);
  const { min, max } = boundsOf(type, selection.guestCounts);
  return isPicked(selection, companion) ? count > min : count < max;
}

/** Picks a companion, who is one more guest, or lets one go. */
export function toggleCompanion(selection: GuestSelection, companion: Profile, trip: TripDays): GuestSelection {
  const type = guestTypeOf(companion, trip);
  if (!type || !canToggleCompanion(selection, companion, trip)) return selection;
  const { guestCounts, selectedCompanions } = selection;
  const wasPicked = isPicked(selection, companion);
  return {
    guestCounts: withCount(guestCounts, type, countOf(guestCounts, type) + (wasPicked ? -1 : 1)),
    selectedCompanions: wasPicked ? selectedCompanions.filter(({ id }) => id !== companion.id) : [...selectedCompanions, companion],
  };
}

/** Counts the picked companions as what they are on a trip of other days. `isShortOfAdults` tells that a lap infant has lost its adult by it. */
export function moveToDays({ guestCounts, selectedCompanions }: GuestSelection, from: TripDays, to: TripDays) {
  const moved = { ...guestCounts };
  const laps = () => boundsOf(PAXTypes.INFT, moved).max;
  for (const companion of selectedCompanions) {
    const [before, after] = [guestTypeOf(companion, from), guestTypeOf(companion, to)];
    if (!before || !after || before === after) continue;
    // An infant keeps the seat of a child where no adult has a free lap.
    if (after === PAXTypes.INFT && moved.infantCount >= laps()) continue;
    moved[countNames[after]] = Math.min(moved[countNames[after]] + 1, MOST_OF_A_TYPE);
    moved[countNames[before]] = Math.max(moved[countNames[before]] - 1, 0);
  }
  const isShortOfAdults = moved.infantCount > laps();
  return { selection: fitCompanions({ guestCounts: withinLimits(moved), selectedCompanions }, to), isShortOfAdults };
}
