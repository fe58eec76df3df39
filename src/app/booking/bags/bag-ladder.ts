import type { SsrCode } from '../../core/model/booking/ssr-codes';
import type { BagOption, BagSlot, GuestBags, JourneyPaxBags } from './bag-slots';
import { BAG_SLOTS, bagsModel, CHECKED_SLOTS } from './bag-slots';

const slotOf = (ssrCode: SsrCode | string) => BAG_SLOTS.find((slot) => (bagsModel[slot].ssrCode as string) === ssrCode);

const mayChange = ({ selected, included, removable, availability }: BagOption) =>
  !included && (selected ? removable : !!availability.ssrKey);

/**
 * Adds or removes a bag, along with the checked bags it depends on: the third requires the first two. If one of them can't change because
 * it is included, not on offer or not removable, nothing changes and the same record is returned.
 */
export function setBag(bags: GuestBags, slot: BagSlot, selected: boolean): GuestBags {
  const at = CHECKED_SLOTS.indexOf(slot);
  const along = at < 0 ? [slot] : selected ? CHECKED_SLOTS.slice(0, at + 1) : CHECKED_SLOTS.slice(at);
  const changing = along.filter((each) => bags[each].selected !== selected);
  if (!changing.length || !changing.every((each) => mayChange(bags[each]))) return bags;
  return { ...bags, ...Object.fromEntries(changing.map((each) => [each, { ...bags[each], selected }])) };
}

/** Whether pressing the bag would change anything. Its button is disabled otherwise. */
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

/** Presses a bag for one or more guests. The first guest who can change it decides whether all of them add or remove it. */
export function pressBag(bags: JourneyPaxBags, ssrCode: SsrCode | string, journeyKey: string, passengerKeys: readonly string[]) {
  const slot = slotOf(ssrCode);
  const model = passengerKeys.find((passengerKey) => canPressBag(bags[journeyKey]?.[passengerKey], ssrCode));
  if (!slot || model === undefined) return bags;
  const selected = !bags[journeyKey]![model]![slot].selected;
  return changeGuests(bags, journeyKey, passengerKeys, (guestBags) => setBag(guestBags, slot, selected));
}
