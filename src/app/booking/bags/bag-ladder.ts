import type { SsrCode } from '../../core/model/booking/ssr-codes';
import type { BagOption, BagSlot, GuestBags, JourneyPaxBags } from './bag-slots';
import { BAG_SLOTS, bagsModel, CHECKED_SLOTS } from './bag-slots';

const slotOf = (ssrCode: SsrCode | string) => BAG_SLOTS.find((slot) => (bagsModel[slot].ssrCode as string) === ssrCode);

const mayChange = ({ selected, included, removable, availability }: BagOption) =>
  !included && (selected ? removable : !!availability.ssrKey);

/**
 * Takes a bag or gives it up, and with it the checked bags that go with it: the third is had only with the first two. Where one of
 * them can't change, since it is included, not on offer or not to be given back, all stay and the same record comes back.
 */
export function setBag(bags: GuestBags, slot: BagSlot, selected: boolean): GuestBags {
  const at = CHECKED_SLOTS.indexOf(slot);
  const along = at < 0 ? [slot] : selected ? CHECKED_SLOTS.slice(0, at + 1) : CHECKED_SLOTS.slice(at);
  const changing = along.filter((each) => bags[each].selected !== selected);
  if (!changing.length || !changing.every((each) => mayChange(bags[each]))) return bags;
  return { ...bags, ...Object.fromEntries(changing.map((each) => [each, { ...bags[each], selected }])) };
}

/** Whether a press on the bag changes anything; its button is disabled otherwise. */
export function canPressBag(bags: GuestBags | undefined, ssrCode: SsrCode | string) {
  const slot = slotOf(ssrCode);
  return !!bags && !!slot && setBag(bags, slot, !bags[slot].selected) !== bags;
}

/** Replaces the bags of some guests on a journey. */
export function changeGuests(
  bags: JourneyPaxBags,
  journeyKey: string,
  passengerKeys: readonly string[],
  change: (guestBags: GuestBags, passengerKey: string) => GuestBags,
): JourneyPaxBags {
  const changed = Object.entries(bags[journeyKey] ?? {}).map(([passengerKey, guestBags]) => [
    passengerKey,
    passengerKeys.includes(passengerKey) ? change(guestBags, passengerKey) : guestBags,
  ]);
  return { ...bags, [journeyKey]: Object.fromEntries(changed) as Record<string, GuestBags> };
}

/** One press on a bag, for one guest or for all at once: what the first who can change it gets, all get. */
export function pressBag(bags: JourneyPaxBags, ssrCode: SsrCode | string, journeyKey: string, passengerKeys: readonly string[]) {
  const slot = slotOf(ssrCode);
  const model = passengerKeys.find((passengerKey) => canPressBag(bags[journeyKey]?.[passengerKey], ssrCode));
  if (!slot || model === undefined) return bags;
  const selected = !bags[journeyKey]![model]![slot].selected;
  return changeGuests(bags, journeyKey, passengerKeys, (guestBags) => setBag(guestBags, slot, selected));
}
