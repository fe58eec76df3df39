import { canPressBag } from '../bag-ladder';
import type { BagOption, BagSlot, GuestBags } from '../bag-slots';

/** A bag that one guest, or all guests together, can add or remove. */
export interface BagChoice extends BagOption {
  canPress: boolean;
  /** Whether the bag isn't for sale. */
  isMissing: boolean;
}

/** The bags of one kind that are chosen together, for one guest or for all of them. */
export interface BagBlock {
  passengerKeys: readonly string[];
  choices: readonly BagChoice[];
  count: number;
  includedCount: number;
  /** The bag that plus adds. Minus removes `last`. */
  next?: BagChoice;
  last?: BagChoice;
}

/** When guests choose together they all have the same bags, so the first guest's are shown for all. */
export function getBagBlock(
  guests: Readonly<Record<string, GuestBags>>,
  passengerKeys: readonly string[],
  slots: readonly BagSlot[],
): BagBlock {
  const choices = slots.map((slot): BagChoice => {
    const option = guests[passengerKeys[0]!]![slot];
    const canPress = passengerKeys.some((passengerKey) => canPressBag(guests[passengerKey], option.ssrCode));
    return { ...option, canPress, isMissing: !option.selected && !option.availability.ssrKey };
  });
  return {
    passengerKeys,
    choices,
    count: choices.filter(({ selected }) => selected).length,
    includedCount: choices.filter(({ included }) => included).length,
    next: choices.find(({ selected }) => !selected),
    last: choices.findLast(({ selected }) => selected),
  };
}
