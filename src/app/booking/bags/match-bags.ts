import type { Journey } from '../../core/model/booking/booking';
import { getFareTypeLabel } from '../../core/model/flights/fare-type-label';
import { getJourneyFareType } from '../../core/model/flights/journey-fare-type';
import { changeGuests, setBag } from './bag-ladder';
import type { BagSlot, GuestBags, JourneyPaxBags } from './bag-slots';
import { BAG_SLOTS } from './bag-slots';

/** Gives a guest the bags of another, as far as they can be had and given up. */
function matchBags(bags: GuestBags, model: GuestBags, slots: readonly BagSlot[]) {
  const wanted = slots.filter((slot) => model[slot].selected);
  // From the last bag to the first, so that none takes a wanted one along.
  const unwanted = slots.filter((slot) => !model[slot].selected).reverse();
  const given = wanted.reduce((matched, slot) => setBag(matched, slot, true), bags);
  return unwanted.reduce((matched, slot) => setBag(matched, slot, false), given);
}

/** Gives guests the bags of their first journey on all later ones. */
export function matchJourneys(bags: JourneyPaxBags, passengerKeys: readonly string[]): JourneyPaxBags {
  const [first, ...later] = Object.keys(bags);
  return later.reduce(
    (matched, journeyKey) =>
      changeGuests(matched, journeyKey, passengerKeys, (guestBags, guest) => matchBags(guestBags, bags[first!]![guest]!, BAG_SLOTS)),
    bags,
  );
}

/** Gives all guests of a journey what the one with the most bags has: of the carry-on bags, or of the checked ones. */
export function matchSelections(bags: JourneyPaxBags, journeyKey: string, slots: readonly BagSlot[]): JourneyPaxBags {
  const guests = bags[journeyKey] ?? {};
  const countOf = (guestBags: GuestBags) => slots.filter((slot) => guestBags[slot].selected).length;
  const [model] = Object.values(guests).sort((a, b) => countOf(b) - countOf(a));
  return model ? changeGuests(bags, journeyKey, Object.keys(guests), (guestBags) => matchBags(guestBags, model, slots)) : bags;
}

/** Whether all guests of a journey have chosen the same. */
export function areAllPaxBagsEqual(bags: JourneyPaxBags, journeyKey: string, slots: readonly BagSlot[]) {
  const [first, ...others] = Object.values(bags[journeyKey] ?? {});
  return others.every((guestBags) => slots.every((slot) => guestBags[slot].selected === first![slot].selected));
}

/** Whether there is a way back, and it comes with the same bags: then one choice can do for both. */
export const haveSameFare = (journeys: readonly Journey[]) =>
  journeys.length > 1 && new Set(journeys.map((journey) => getFareTypeLabel(getJourneyFareType(journey)))).size === 1;

/** Whether a guest has the same bags on all journeys. */
export function hasSameBags(bags: JourneyPaxBags, passengerKey: string) {
  const [first, ...others] = Object.values(bags).map((guests) => guests[passengerKey]!);
  return others.every((guestBags) => BAG_SLOTS.every((slot) => guestBags[slot].selected === first![slot].selected));
}
