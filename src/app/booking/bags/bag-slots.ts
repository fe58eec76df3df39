import type { Booking } from '../../core/model/booking/booking';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { addAmounts } from '../../core/model/money/amounts';
import type { GuestSsrOffer } from '../../core/requests/ssr-availability';

/** One bag that a guest can have on a journey. It is replaced, never mutated. */
export interface BagOption {
  readonly ssrCode: SsrCode;
  /**
   * The bag's price for this guest, or its refund value if it is already paid for. Without an offer, the key is empty and the price isn't
   * finite.
   */
  readonly availability: Readonly<GuestSsrOffer>;
  /** Included in the fare. */
  readonly included: boolean;
  readonly selected: boolean;
  /** False for a chosen bag that the guest can't return. */
  readonly removable: boolean;
  /** The guest has had it since the last commit. A bag given back since then costs today's price again. */
  readonly previouslySelected: boolean;
}

export type BagSlot = 'cob' | 'bag1' | 'bag2' | 'bag3';
export type GuestBags = Readonly<Record<BagSlot, BagOption>>;
/** The chosen bags by journey, then by guest, for the journeys being edited. This is the only record of them. */
export type JourneyPaxBags = Readonly<Record<string, Readonly<Record<string, GuestBags>>>>;

/** The second checked bag requires the first, the third requires both. */
export const CHECKED_SLOTS: readonly BagSlot[] = ['bag1', 'bag2', 'bag3'];
export const BAG_SLOTS: readonly BagSlot[] = ['cob', ...CHECKED_SLOTS];

const blank = (ssrCode: SsrCode): BagOption => ({
  ssrCode,
  availability: { passengerKey: '', price: Infinity, ssrKey: '' },
  included: false,
  selected: false,
  removable: true,
  previouslySelected: false,
});

export const bagsModel: GuestBags = {
  cob: blank(SsrCode.CarryOn),
  bag1: blank(SsrCode.CheckedBag1),
  bag2: blank(SsrCode.CheckedBag2),
  bag3: blank(SsrCode.CheckedBag3),
};

/** Creates the slots for every guest on the journeys being edited. */
export const setupBags = (
  { journeys, passengers }: Pick<Booking, 'journeys' | 'passengers'>,
  journeyKeys: readonly string[],
  bagsOf: (journeyKey: string, passengerKey: string) => GuestBags = () => bagsModel,
): JourneyPaxBags =>
  Object.fromEntries(
    journeys
      .filter(({ journeyKey }) => journeyKeys.includes(journeyKey))
      .map(({ journeyKey }) => [
        journeyKey,
        Object.fromEntries(passengers.map(({ value: { passengerKey } }) => [passengerKey, bagsOf(journeyKey, passengerKey)])),
      ]),
  );

// Queries for the views: about one journey, or about all of them if no key is given.

const bagsBy = (bags: JourneyPaxBags, slots: readonly BagSlot[], journeyKey?: string) => {
  const byPassenger: Record<string, BagOption[]> = {};
  for (const guests of journeyKey === undefined ? Object.values(bags) : [bags[journeyKey] ?? {}])
    for (const [passengerKey, guestBags] of Object.entries(guests))
      (byPassenger[passengerKey] ??= []).push(...slots.map((slot) => guestBags[slot]));
  return byPassenger;
};

const selected = (byPassenger: Record<string, BagOption[]>) =>
  Object.values(byPassenger)
    .flat()
    .filter((bag) => bag.selected);

const totalOf = (chosen: readonly BagOption[]) => addAmounts(...chosen.map(({ availability }) => availability.price));

export const getCarryOnBags = (bags: JourneyPaxBags, journeyKey?: string) => bagsBy(bags, ['cob'], journeyKey);
export const getCheckedBags = (bags: JourneyPaxBags, journeyKey?: string) => bagsBy(bags, CHECKED_SLOTS, journeyKey);
export const getCarryOnSelectedCount = (bags: JourneyPaxBags, journeyKey?: string) => selected(getCarryOnBags(bags, journeyKey)).length;
export const getCheckedSelectedCount = (bags: JourneyPaxBags, journeyKey?: string) => selected(getCheckedBags(bags, journeyKey)).length;
export const getCarryOnTotalPrice = (bags: JourneyPaxBags, journeyKey?: string) => totalOf(selected(getCarryOnBags(bags, journeyKey)));
export const getCheckedTotalPrice = (bags: JourneyPaxBags, journeyKey?: string) => totalOf(selected(getCheckedBags(bags, journeyKey)));
/** How many bags of each kind cost something, and how much. Leaves out kinds without such bags. */
export const getPaidKinds = (bags: JourneyPaxBags, journeyKey?: string) =>
  [
    { name: 'Carry-on', chosen: selected(getCarryOnBags(bags, journeyKey)) },
    { name: 'Checked', chosen: selected(getCheckedBags(bags, journeyKey)) },
  ].flatMap(({ name, chosen }) => {
    const paid = chosen.filter(({ availability }) => availability.price > 0);
    return paid.length ? [{ name, count: paid.length, total: totalOf(paid) }] : [];
  });
/** The price of all chosen bags. Bags included in the fare add nothing, unless they were paid for before a free upgrade. */
export const getBagsTotalPrice = (bags: JourneyPaxBags) => totalOf(selected(bagsBy(bags, BAG_SLOTS)));
