import type { Journey } from '../../core/model/booking/booking';
import { getFareTypeLabel } from '../../core/model/flights/fare-type-label';
import { getJourneyFareType } from '../../core/model/flights/journey-fare-type';
import { changeGuests, setBag } from './bag-ladder';
import type { BagSlot, GuestBags, JourneyPaxBags } from './bag-slots';
import { BAG_SLOTS } from './bag-slots';

/** Gives a guest the same bags as another, as far as bags are available and removable. */
function matchBags(bags: GuestBags, model: GuestBags, slots: readonly BagSlot[]) {
  const wanted = slots.filter((slot) => model[slot].selected);
  // Starts with the last bag, because removing a bag also removes the ones that depend on it.
  const unwanted = slots.filter((slot) => !model[slot].selected).reverse();
  const given = wanted.reduce((matched, slot) => setBag(matched, slot, true), bags);
  return unwanted.reduce((matched, slot) => setBag(matched, slot, false), given);
}

/** Chooses the same bags again, for example after the offers were loaded anew. */
export const chooseAgain = (bags: JourneyPaxBags, chosen: JourneyPaxBags): JourneyPaxBags =>
  Object.keys(bags).reduce((matched, journeyKey) => {
    const before = chosen[journeyKey] ?? {};
    return changeGuests(matched, journeyKey, Object.keys(before), (guestBags, guest) => matchBags(guestBags, before[guest]!, BAG_SLOTS));
  }, bags);

/** Copies the guests' bags from the first journey to all later ones. */
export function matchJourneys(bags: JourneyPaxBags, passengerKeys: readonly string[]): JourneyPaxBags {
  const [first, ...later] = Object.keys(bags);
  return later.reduce(
    (matched, journeyKey) =>
      changeGuests(matched, journeyKey, passengerKeys, (guestBags, guest) => matchBags(guestBags, bags[first!]![guest]!, BAG_SLOTS)),
    bags,
  );
}

/** Gives all guests on a journey the same carry-on or checked bags as the guest with the most. */
export function matchSelections(bags: JourneyPaxBags, journeyKey: string, slots: readonly BagSlot[]): JourneyPaxBags {
  const guests = bags[journeyKey] ?? {};
  const countOf = (guestBags: GuestBags) => slots.filter((slot) => guestBags[slot].selected).length;
  const [model] = Object.values(guests).sort((a, b) => countOf(b) - countOf(a));
  return model ? changeGuests(bags, journeyKey, Object.keys(guests), (guestBags) => matchBags(guestBags, model, slots)) : bags;
}

/** Whether all guests on a journey have chosen the same bags. */
export function areAllPaxBagsEqual(bags: JourneyPaxBags, journeyKey: string, slots: readonly BagSlot[]) {
  const [first, ...others] = Object.values(bags[journeyKey] ?? {});
  return others.every((guestBags) => slots.every((slot) => guestBags[slot].selected === first![slot].selected));
}

/** Whether there is a return journey with the same fare, so that one choice can apply to both. */
export const haveSameFare = (journeys: readonly Journey[]) =>
  journeys.length > 1 && new Set(journeys.map((journey) => getFareTypeLabel(getJourneyFareType(journey)))).size === 1;

export function hasSameBags(bags: JourneyPaxBags, passengerKey: string) {
  const [first, ...others] = Object.values(bags).map((guests) => guests[passengerKey]!);
  return others.every((guestBags) => BAG_SLOTS.every((slot) => guestBags[slot].selected === first![slot].selected));
}
