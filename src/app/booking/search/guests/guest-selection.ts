import type { Profile } from '../../../core/model/account';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import { isAdult, isChild, isInfant } from '../../../core/model/time/age';
import type { DateLike } from '../../../core/model/time/calendar-day';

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

export const MOST_OF_A_TYPE = 9;

const countNames = { [PAXTypes.ADT]: 'adultCount', [PAXTypes.CHD]: 'childCount', [PAXTypes.INFT]: 'infantCount' } as const;

export const countOf = (counts: GuestCounts, type: GuestType) => counts[countNames[type]];

export const totalOf = ({ adultCount, childCount, infantCount }: GuestCounts) => adultCount + childCount + infantCount;

/** Each lap infant needs an adult, so fewer adults may mean fewer lap infants. */
export function withCount(counts: GuestCounts, type: GuestType, count: number): GuestCounts {
  const changed = { ...counts, [countNames[type]]: count };
  return { ...changed, infantCount: Math.min(changed.infantCount, changed.adultCount) };
}

/** As what a companion flies on a day: an adult while the birthday is unknown, nothing before being born. */
export function guestTypeOf({ birthdate }: Profile, day: DateLike): GuestType | undefined {
  if (!birthdate || isAdult(birthdate, day)) return PAXTypes.ADT;
  if (isChild(birthdate, day)) return PAXTypes.CHD;
  return isInfant(birthdate, day) ? PAXTypes.INFT : undefined;
}

/** Between which counts the traveller may choose. Adults and children who were picked by name stay counted. */
export function limitsOf(type: GuestType, { guestCounts, selectedCompanions }: GuestSelection, day: DateLike) {
  const picked = selectedCompanions.filter((companion) => guestTypeOf(companion, day) === type).length;
  if (type === PAXTypes.INFT) return { min: 0, max: guestCounts.adultCount };
  return { min: type === PAXTypes.ADT ? Math.max(1, guestCounts.infantCount, picked) : picked, max: MOST_OF_A_TYPE };
}

/** Lets go of those companions for whom the counts have no place any more. */
export function fitCompanions({ guestCounts, selectedCompanions }: GuestSelection, day: DateLike): GuestSelection {
  const places = { ...guestCounts };
  const hasPlace = (companion: Profile) => {
    const type = guestTypeOf(companion, day);
    return !!type && places[countNames[type]]-- > 0;
  };
  return { guestCounts, selectedCompanions: selectedCompanions.filter(hasPlace) };
}

export const isPicked = ({ selectedCompanions }: GuestSelection, { id }: Profile) => selectedCompanions.some((each) => each.id === id);

/** Whether the companion's guest may come or go. */
export function canToggleCompanion(selection: GuestSelection, companion: Profile, day: DateLike) {
  const type = guestTypeOf(companion, day);
  if (!type) return false;
  const { adultCount, infantCount } = selection.guestCounts;
  const count = countOf(selection.guestCounts, type);
  if (isPicked(selection, companion)) return count > (type === PAXTypes.ADT ? Math.max(1, infantCount) : 0);
  return count < (type === PAXTypes.INFT ? adultCount : MOST_OF_A_TYPE);
}

/** Picks a companion, who is one more guest, or lets one go. */
export function toggleCompanion(selection: GuestSelection, companion: Profile, day: DateLike): GuestSelection {
  const type = guestTypeOf(companion, day);
  if (!type || !canToggleCompanion(selection, companion, day)) return selection;
  const { guestCounts, selectedCompanions } = selection;
  const wasPicked = isPicked(selection, companion);
  return {
    guestCounts: withCount(guestCounts, type, countOf(guestCounts, type) + (wasPicked ? -1 : 1)),
    selectedCompanions: wasPicked ? selectedCompanions.filter(({ id }) => id !== companion.id) : [...selectedCompanions, companion],
  };
}

/** Counts the picked companions as what they are on a new day. `isShortOfAdults` tells that a lap infant has lost its adult by it. */
export function moveToDay({ guestCounts, selectedCompanions }: GuestSelection, from: DateLike, to: DateLike) {
  const moved = { ...guestCounts };
  for (const companion of selectedCompanions) {
    const [before, after] = [guestTypeOf(companion, from), guestTypeOf(companion, to)];
    if (!before || !after || before === after) continue;
    // An infant keeps the seat of a child where no adult has a free lap.
    if (after === PAXTypes.INFT && moved.infantCount >= moved.adultCount) continue;
    moved[countNames[after]] = Math.min(moved[countNames[after]] + 1, MOST_OF_A_TYPE);
    moved[countNames[before]] = Math.max(moved[countNames[before]] - 1, 0);
  }
  const isShortOfAdults = moved.infantCount > moved.adultCount;
  if (isShortOfAdults) moved.infantCount = moved.adultCount;
  return { selection: fitCompanions({ guestCounts: moved, selectedCompanions }, to), isShortOfAdults };
}
