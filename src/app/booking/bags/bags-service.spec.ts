/*
 * Tests BagsService without an airline: bookings and offers are built in memory, run through the
 * same functions that prepare the page's bags, and passed to setupBags. The tests then press bags
 * and look at three results: the bags chosen, the keys to write and the cost. Two guests, 'guest
 * 0' and 'guest 1', travel on the journeys 'out' and 'back'. When a committed booking is modified,
 * just 'out' is on the page, and costs are differences from what was paid.
 */
import { TestBed } from '@angular/core/testing';
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { ServiceChargeType } from '../../core/model/wire-enums';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import { getBagsToShow, mergeOffers } from './bag-offers';
import { BagsService } from './bags-service';
import { getOldBagFees } from './paid-bags';

const CODES = ['COB', 'CB1', 'CB2', 'CB3'];
/**
 * A number for each bag code: an offer price or an amount paid.
 */
type Bags = Partial<Record<string, number>>;

/** Two guests on a round trip. Each inner list contains the codes of one guest's bags. */
const booked = (out: string[][], back: string[][] = [], paid: Bags = {}): Booking => {
  // Each journey has two flights, and a bag is booked on both under separate keys. CB1 of guest 0
  // on 'out' has the keys 'out 1 CB1 0' and 'out 2 CB1 0', so returning it takes two removals.
  const journey = (journeyKey: string, guests: string[][]) =>
    aJourney({
      journeyKey,
      segments: ['1', '2'].map((n) =>
        aSegment({
          segmentKey: `${journeyKey} ${n}`,
          flightReference: `${journeyKey} ${n}`,
          passengerSegment: aboard(
            ...[0, 1].map((i) => ({
              ssrs: (guests[i] ?? []).map((ssrCode) => ({ ssrCode, ssrKey: `${journeyKey} ${n} ${ssrCode} ${i}` })),
            })),
          ),
        }),
      ),
    });
  // Payments belong to guest 0 and sit on the first outbound flight, although the bag itself is
  // booked on both flights.
  const fees = Object.entries(paid).map(([code, amount = 0]) => ({
    code,
    ssrCode: code,
    flightReference: 'out 1',
    type: ServiceChargeType.SsrFee,
    serviceCharges: [{ amount, type: ServiceChargeType.ServiceCharge, code }],
  }));
  return aBooking({ guests: [{ fees }, {}], journeys: [journey('out', out), journey('back', back)] });
};

/**
 * Offers are made per journey, not per flight, so buying a bag takes one key, such as 'CB1 out 0'.
 * Both journeys get the same prices. A price of 0 stands for an included bag, and `guests` limits
 * who gets the offer.
 */
const offersOf = (prices: Bags, guests = [0, 1]): SsrAvailability => ({
  journeySsrs: ['out', 'back'].map((journeyKey) => ({
    journeyKey,
    ssrs: Object.entries(prices).map(([ssrCode, price = 0]) => ({
      ssrCode,
      passengersAvailability: guests.map((i) => ({
        key: `guest ${i}`,
        value: { passengerKey: `guest ${i}`, price, ssrKey: `${ssrCode} ${journeyKey} ${i}` },
      })),
    })),
  })),
  segmentSsrs: [],
});
/**
 * The checked bags add up as they are chosen: CB1 costs 40, CB1 and CB2 cost 90, and all three
 * cost 185.
 */
const PRICES = { COB: 35, CB1: 40, CB2: 50, CB3: 95 };

interface Visit {
  flow?: Flows;
  /** The last committed booking. */
  before?: Booking;
  /**
   * The session's booking. It differs from `before` when something was written but not committed.
   */
  now?: Booking;
  offers?: SsrAvailability;
  /**
   * The refundable share by journey key: 0.6 of 50 paid gives back 30.
   */
  factors?: Partial<Record<string, number>>;
  /**
   * The answer given for every bag when asked whether it may still be returned.
   */
  canRemove?: boolean;
}

function open({
  flow = Flows.NewBooking,
  before,
  now = before ?? booked([]),
  offers = offersOf(PRICES),
  factors = {},
  canRemove = true,
}: Visit) {
  // Without `before`, both bookings are the same object, so nothing counts as uncommitted.
  const committedBooking = before ?? now;
  const isChange = flow === Flows.ModifyBooking;
  // A change covers the outbound journey alone, which is also the one journey whose old bag fees
  // are counted in setupBags below.
  const journeyKeys = isChange ? ['out'] : ['out', 'back'];
  TestBed.configureTestingModule({ providers: [BagsService] });
  const service = TestBed.inject(BagsService);
  const page = { stateBooking: now, committedBooking, offers, factors, journeyKeys, canRemove: () => canRemove, isTravelPro: false };
  service.setupBags({
    flow,
    stateBooking: now,
    committedBooking,
    guests: [],
    factors,
    ssrAvailability: offers,
    journeyPaxBags: getBagsToShow(page),
    oldBagFees: isChange ? getOldBagFees(committedBooking, committedBooking.journeys.slice(0, 1), factors) : 0,
  });
  /** The chosen bags of each guest on the given journey. */
  const chosen = (journeyKey = 'out') =>
    Object.values(service.journeyPaxBags()[journeyKey]!).map((bags) =>
      Object.values(bags)
        .filter(({ selected }) => selected)
        .map(({ ssrCode }) => ssrCode as string)
        .join(' '),
    );
  return { service, chosen };
}

it('keeps checked bags in order, and writes the chosen ones', () => {
  const { service, chosen } = open({});
  // A checked bag brings the ones below it: CB3 also chooses CB1 and CB2, for 40 + 50 + 95 = 185.
  service.pressBag('CB3', 'out', ['guest 0']);
  expect(chosen()).toEqual(['CB1 CB2 CB3', '']);
  expect(service.addedBagCost()).toBe(185);
  // Giving up CB2 takes CB3 with it, and CB1 stays.
  service.pressBag('CB2', 'out', ['guest 0']);
  service.pressBag('COB', 'out', ['guest 0', 'guest 1']);
  expect(chosen()).toEqual(['COB CB1', 'COB']);
  expect(service.changes()!.keysToAdd.map(({ ssrKey }) => ssrKey)).toEqual(['COB out 0', 'CB1 out 0', 'COB out 1']);
  service.pressBag('CB1', 'out', ['guest 0']);
  expect(chosen()).toEqual(['COB', 'COB']);
});

it('returns a bag on every flight of its journey', () => {
  // Guest 0 has the same bag on the way back. None of its keys may appear among the removals.
  const { service } = open({ now: booked([[], ['CB1']], [['CB1']]) });
  service.pressBag('CB1', 'out', ['guest 1']);
  expect(service.changes()).toMatchObject({ keysToRemove: ['out 1 CB1 1', 'out 2 CB1 1'], keysToAdd: [] });
});

// Each case makes CB1 of guest 0 unchangeable for a different reason, and a press must then change
// neither the choice nor the keys to write. In the first case the merged offer has price 0 for
// guest 0 alone.
it.each<[string, Visit]>([
  ['is included', { offers: mergeOffers(offersOf(PRICES), offersOf({ CB1: 0 }, [0])) }],
  ['is not on offer', { offers: offersOf({ COB: 35 }) }],
  ['can no longer be returned', { flow: Flows.ModifyBooking, before: booked([['CB1']]), canRemove: false }],
  ['is booked and no longer sold', { now: booked([['CB1']]), offers: offersOf({ COB: 35 }) }],
])('leaves a bag alone that %s', (_, visit) => {
  const { service, chosen } = open(visit);
  const before = chosen();
  service.pressBag('CB1', 'out', ['guest 0']);
  expect(chosen()).toEqual(before);
  expect(service.changes()).toMatchObject({ keysToRemove: [], keysToAdd: [] });
  // A bag without an offer has no price to add, and the total must still be a number.
  expect(isFinite(service.addedBagCost())).toBe(true);
});

// The kept bag is counted at what it would give back, not at today's price of 35. With 50 paid and
// a share of 0.6, the bag and the old fees are both 30, so the cost starts at 0. CB2 adds 15.
// Giving up CB1 also drops CB2, which leaves 0 - 30 = -30.
it.each([
  { paid: 50, factor: 1, untouched: 0, withSecond: 15, givenBack: -50 },
  { paid: 50, factor: 0.6, untouched: 0, withSecond: 15, givenBack: -30 },
  // Not refundable, but the guest paid for the bag, so it isn't "included".
  { paid: 50, factor: 0, untouched: 0, withSecond: 15, givenBack: 0 },
])('counts a kept bag at its refund value: $paid paid, share $factor', ({ paid, factor, untouched, withSecond, givenBack }) => {
  const before = booked([['CB1']], [], { CB1: paid });
  const { service } = open({ flow: Flows.ModifyBooking, before, offers: offersOf({ CB1: 35, CB2: 15 }), factors: { out: factor } });
  expect([service.addedBagCost(), service.hasChanges()]).toEqual([untouched, false]);
  service.pressBag('CB2', 'out', ['guest 0']);
  expect([service.addedBagCost(), service.hasChanges()]).toEqual([withSecond, true]);
  service.pressBag('CB1', 'out', ['guest 0']);
  expect([service.addedBagCost(), service.hasChanges()]).toEqual([givenBack, true]);
});

it('counts a paid bag at its refund value, even if it has moved to another flight', () => {
  const now = booked([['CB1']], [], { CB1: 50 });
  // Replacing the text in the JSON renames the journey, its flights, the bag keys and the flight
  // of the fee together, so the committed booking has the paid bag on another flight than the
  // session's booking.
  const before = JSON.parse(JSON.stringify(now).replaceAll('out', 'old')) as Booking;
  // The new flight leaves soon, but until the change is paid for, the bag can still be given up.
  const { service } = open({ flow: Flows.ModifyBooking, before, now, factors: { old: 0.5 }, canRemove: false });
  expect(service.addedBagCost()).toBe(0);
  service.pressBag('CB1', 'out', ['guest 0']);
  // Half of the 50 paid is refundable: 0 - 25 = -25.
  expect(service.addedBagCost()).toBe(-25);
});

it('promises no credit for a paid bag that a free upgrade includes', () => {
  const before = booked([['CB1']], [], { CB1: 40 });
  // At price 0, CB1 is now included. The 40 paid for it must not lower the cost, so CB2 adds its
  // full 50.
  const { service } = open({ flow: Flows.ModifyBooking, before, offers: offersOf({ ...PRICES, CB1: 0 }) });
  expect([service.addedBagCost(), service.hasChanges()]).toEqual([0, false]);
  service.pressBag('CB2', 'out', ['guest 0']);
  expect(service.addedBagCost()).toBe(50);
});

it('still reports a change that was written but not committed, even when it is undone', () => {
  const { service } = open({ flow: Flows.ModifyBooking, before: booked([]), now: booked([['CB1']]) });
  // Nothing is left to save here. The change comes from comparing the session's booking with the
  // committed one.
  expect(service.hasChanges()).toBe(true);
  service.pressBag('CB1', 'out', ['guest 0']);
  // The choice matches the committed booking again, but the session still holds the bag, and its
  // two keys have to be removed first.
  expect(service.hasChanges()).toBe(true);
  expect(service.changes()!.keysToRemove).toHaveLength(2);
});

it('shows the total charged by a new booking until a bag is changed', () => {
  const now = booked([['CB1']]);
  // The total of 51 includes 13 for a pet, so the bags account for 38. That is also less than the
  // 40 on offer, which shows where the cost comes from.
  now.breakdown = {
    balanceDue: 0,
    passengerTotals: {
      specialServices: {
        total: 51,
        charges: [
          { code: 'CB1', amount: 38 },
          { code: 'PET', amount: 13 },
        ],
      },
    },
  };
  const { service } = open({ now });
  expect(service.addedBagCost()).toBe(38);
  service.pressBag('COB', 'out', ['guest 0']);
  // With an unsaved change, the cost is the sum of the offer prices, 35 + 40, and no longer the 38
  // charged.
  expect(service.addedBagCost()).toBe(75);
});

it('copies the outbound bags to the return journey, as far as they are available', () => {
  const offers = offersOf(PRICES);
  // The second entry is the return journey, which now lacks CB3.
  offers.journeySsrs[1]!.ssrs = offers.journeySsrs[1]!.ssrs.filter(({ ssrCode }) => ssrCode !== 'CB3');
  const { service, chosen } = open({ offers, now: booked([], [['COB']]) });
  service.pressBag('CB3', 'out', ['guest 0']);
  service.matchJourneys(['guest 0']);
  // The return journey becomes a copy, not a sum: its COB goes because the outbound journey has
  // none, and CB3 is left out because it isn't offered there.
  expect(chosen('back')).toEqual(['CB1 CB2', '']);
  // Guest 0 has the most checked bags, so guest 1 gets the same three.
  service.matchSelections('out', ['bag1', 'bag2', 'bag3']);
  expect(chosen()).toEqual(['CB1 CB2 CB3', 'CB1 CB2 CB3']);
});

it('writes nothing before it has loaded or after a reset', () => {
  const { service } = open({ now: booked([['CB1']]) });
  service.reset();
  service.pressBag('CB1', 'out', ['guest 0']);
  // `null` differs from empty lists: it tells the save that there is nothing to compare with,
  // although the booking had a bag.
  expect([service.changes(), service.hasChanges(), service.addedBagCost()]).toEqual([null, false, 0]);
});

it('leaves included bags out of what costs something', () => {
  const { service } = open({ offers: offersOf({ ...PRICES, COB: 0, CB1: 0 }) });
  expect(service.getPaidKinds()).toEqual([]);
  // CB1 is included, so CB2 is the one bag counted and its 50 is the whole total.
  service.pressBag('CB2', 'back', ['guest 1']);
  expect(service.getPaidKinds()).toEqual([{ name: 'Checked', count: 1, total: 50 }]);
});

it('counts bags and prices for one journey or for all', () => {
  const { service } = open({});
  for (const journeyKey of ['out', 'back']) service.pressBag('CB2', journeyKey, ['guest 1']);
  service.pressBag('COB', 'back', ['guest 0']);
  // Each press on CB2 chooses two bags for 90, which makes 4 bags and 180 over both journeys.
  expect([service.getCheckedSelectedCount('out'), service.getCheckedSelectedCount(), service.getCheckedTotalPrice()]).toEqual([2, 4, 180]);
  expect([service.getCarryOnSelectedCount('out'), service.getCarryOnTotalPrice('back')]).toEqual([0, 35]);
  expect(service.getPaidKinds('out')).toEqual([{ name: 'Checked', count: 2, total: 90 }]);
  // The checked bags are listed whether chosen or not, so CB3 appears too, once for each journey.
  expect(service.getCheckedBags()['guest 1']!.map(({ ssrCode }) => ssrCode as string)).toEqual([...CODES.slice(1), ...CODES.slice(1)]);
});
