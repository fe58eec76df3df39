import { tickedCompanions, tickedInfants } from '../../core/guests/ticked-companions';
import type { Profile } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { isAdult, isChild } from '../../core/model/time/age';
import type { DateLike } from '../../core/model/time/calendar-day';
import { travelDatesOf } from './companion-choice';
import type { GuestDraft } from './guest-drafts';
import { readGuestDrafts } from './guest-drafts';
import { TYPED_BY_HAND } from './guest-form';
import { companionToForm, findSamePerson, typedByHand } from './guest-start';

type Ticked = readonly Profile[] | null;

const isCompanion = ({ companionId }: GuestDraft) => !!companionId && companionId !== TYPED_BY_HAND;
const isTicked = ({ companionId }: GuestDraft, ticked: Ticked) => !!ticked?.some(({ id }) => id === companionId);
const isNamed = ({ firstName, lastName }: GuestDraft) => !!(firstName || lastName);
const hasNamedInfant = ({ infantFirstName, infantLastName }: GuestDraft) => !!(infantFirstName || infantLastName);

const infantIn = (draft?: GuestDraft) => ({
  infantFirstName: draft?.infantFirstName ?? '',
  infantMiddleName: draft?.infantMiddleName ?? '',
  infantLastName: draft?.infantLastName ?? '',
  infantGender: draft?.infantGender ?? '',
  infantDob: draft?.infantDob ?? '',
});

/** A companion can have another age on the day of the new flight, and the search has counted them accordingly. */
const fliesAsChild = (draft: GuestDraft, day: DateLike) => (isCompanion(draft) ? !isAdult(draft.dateOfBirth, day, false) : !!draft.isChild);

/** Whether the companion's tick was removed in the search. It has no ticks for infants with a seat. */
const wasUnticked = (draft: GuestDraft, ticked: Ticked, day: DateLike) =>
  !!ticked &&
  isCompanion(draft) &&
  !isTicked(draft, ticked) &&
  [isAdult, isChild].some((isOfAge) => isOfAge(draft.dateOfBirth, day, false));

/** Somebody who was typed by hand can be a saved contact by now, and be ticked as such. */
function recognizeTicked(entered: readonly GuestDraft[], ticked: Ticked): readonly GuestDraft[] {
  const others = (ticked ?? []).filter(({ id }) => !entered.some(({ companionId }) => companionId === id));
  return entered.map((draft) => {
    const same = isCompanion(draft) ? undefined : findSamePerson(others, draft);
    return same ? { ...draft, companionId: same.id, saveContact: false } : draft;
  });
}

/** The companions who travel on the trip in hand: ticked, or typed by hand and saved since. Null before the first choice. */
export function companionsOnTrip(companions: readonly Profile[]): readonly Profile[] | null {
  const ticked = tickedCompanions();
  const typed = readGuestDrafts().guests.flatMap((draft) => {
    const infant = { firstName: draft.infantFirstName ?? '', lastName: draft.infantLastName ?? '', dateOfBirth: draft.infantDob ?? '' };
    return isCompanion(draft) ? [infant] : [draft, infant];
  });
  const tickedIds = [...(ticked ?? []), ...tickedInfants()].map(({ id }) => id);
  const isOnTrip = (companion: Profile) => tickedIds.includes(companion.id) || typed.some((person) => findSamePerson([companion], person));
  return ticked && companions.filter(isOnTrip);
}

/** Everybody who may travel: the entered guests as they were left, or the companions first if the search has added some. */
function updateGuests(entered: readonly GuestDraft[], ticked: Ticked, day: DateLike): GuestDraft[] {
  const staying = entered.filter((draft) => !wasUnticked(draft, ticked, day));
  const added = (ticked ?? []).filter(({ id }) => !entered.some(({ companionId }) => companionId === id)).map(companionToForm);
  if (!added.length) return staying;
  return [...staying.filter((draft) => isTicked(draft, ticked)), ...added, ...staying.filter((draft) => !isTicked(draft, ticked))];
}

/** The first group that there are enough places for. Without one the places stay empty, because the app can't know who stays at home. */
const firstToFit = (places: readonly number[], ...groups: GuestDraft[][]) => groups.find(({ length }) => length <= places.length) ?? [];

/**
 * Finds the places of the entered guests on the current booking, which may have other flights and another number of guests by now. Adults
 * take adults' places, and children take children's. The companions ticked in the search count more than guests typed by hand. Returns a
 * draft for each place, or none at all if nothing has been entered yet.
 */
export function placeGuests(booking: Booking, drafts: readonly GuestDraft[], ticked: Ticked): GuestDraft[] {
  if (!drafts.length) return [];
  const entered = recognizeTicked(drafts, ticked);
  const { startDate } = travelDatesOf(booking);
  const guests = updateGuests(entered, ticked, startDate);
  const placesWhere = (isWanted: (guest: Passenger) => boolean) =>
    booking.passengers.flatMap(({ value }, i) => (isWanted(value) ? [i] : []));

  const placed: GuestDraft[] = booking.passengers.map(typedByHand);
  for (const asChild of [false, true]) {
    const places = placesWhere(({ passengerTypeCode }) => (passengerTypeCode === PAXTypes.CHD) === asChild);
    const group = guests.filter((draft) => fliesAsChild(draft, startDate) === asChild);
    const ticks = group.filter((draft) => isTicked(draft, ticked));
    firstToFit(places, group, group.filter(isNamed), ticks).forEach((draft, i) => (placed[places[i]!] = draft));
  }

  // The airline decides whose lap an infant is on.
  const laps = placesWhere(({ infant }) => !!infant);
  const withInfant = entered.filter(({ hasInfant }) => hasInfant);
  const infants = firstToFit(laps, withInfant, withInfant.filter(hasNamedInfant));
  return placed.map((draft, i) => ({ ...draft, ...infantIn(infants[laps.indexOf(i)]) }));
}
