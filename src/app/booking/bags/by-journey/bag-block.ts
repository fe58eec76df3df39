import { canPressBag } from '../bag-ladder';
import type { BagOption, BagSlot, GuestBags } from '../bag-slots';

/** One bag as a guest, or all guests at once, can take it or give it up. */
export interface BagChoice extends BagOption {
  canPress: boolean;
  /** Nobody sells it. */
  isMissing: boolean;
}

/** The bags of one kind that are chosen together: a guest's, or those of all guests. */
export interface BagBlock {
  passengerKeys: readonly string[];
  choices: readonly BagChoice[];
  count: number;
  includedCount: number;
  /** Which plus takes, and which minus gives up. */
  next?: BagChoice;
  last?: BagChoice;
}

/** All guests have the same when they are chosen for together, so the first stands for them. */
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
