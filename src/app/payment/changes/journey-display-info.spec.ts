/*
 * Checks the two ways to list a change's fares: `listJourneys` works out the differences from the
 * bookings, while `listJourneysOfSummary` takes dollar amounts from the airline's line items. Both
 * are fed by `flight` and `trip`, whose round prices for two guests let each expected total be
 * worked out by hand.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Booking, Journey, ServiceCharge } from '../../core/model/booking/booking';
import { listJourneys, listJourneysOfSummary } from './journey-display-info';

const charge = (type: string, amount: number, code = ''): ServiceCharge => ({ type, amount, code });

/** A flight for two guests. Each pays this fare, 10.10 of taxes, and the bundle, which is among the booking's fees. */
const flight = (key: string, fare: number, buddy: ServiceCharge[] = []): Journey =>
  aJourney({
    journeyKey: key,
    segments: [
      aSegment({
        flightReference: key,
        legs: [aLeg({ designator: key.startsWith('out') ? {} : { origin: 'TPA', destination: 'DEN' } })],
        passengerSegment: aboard({ bundleCode: 'BZU' }, { bundleCode: 'BZU' }),
        fares: [
          {
            productClass: 'EZ',
            passengerFares: [
              { passengerType: 'ADT', serviceCharges: [charge('FarePrice', fare), charge('Tax', 10.1, 'US')] },
              ...(buddy.length ? [{ passengerType: 'ADT', serviceCharges: buddy }] : []),
            ],
          },
        ],
      }),
    ],
  });

/** Two guests who have each paid 30.00 for the bundle on every journey, including 2.10 of tax. */
const trip = (...journeys: Journey[]): Booking => {
  // A bundle's fee is found by its code and flight reference, so the reference has to equal the
  // one that `flight` sets from the same key. The included tax is already part of the 30.00 and
  // must not raise the price.
  const bundles = journeys.map(({ journeyKey }) => ({
    code: 'BZU',
    flightReference: journeyKey,
    serviceCharges: [charge('ServiceCharge', 30, 'BZU'), charge('IncludedTax', 2.1, 'USB')],
  }));
  // The clone keeps the two guests from sharing fee objects.
  return aBooking({ journeys, guests: [{ fees: bundles }, { fees: structuredClone(bundles) }] });
};

/**
 * For two guests, `out` costs 2 × 110.10 = 220.20 plus 60.00 for the bundle, so 280.20. `back`
 * costs 2 × 90.15 = 180.30 plus 60.00, so 240.30.
 */
const [out, back] = [flight('out', 100), flight('back', 80.05)];
const paid = trip(out, back);
// One of the two pays a quarter less for the fare, and half of the tax.
const withBuddy = flight('out', 100, [charge('FarePrice', 100), charge('Discount', 25, 'BD25'), charge('Tax', 5.05, 'US')]);

it.each<[string, Booking, Booking | null, [string, number, number, number, number, boolean][], number]>([
  // Journey, total, base fare, fare, bundle, repriced; then the total of the bundles
  ['a new booking', trip(out), null, [['out', 280.2, 200, 220.2, 60, false]], 60],
  ['nothing if nothing has changed', paid, paid, [], 0],
  ['a removed journey', trip(out), paid, [['back', -240.3, -160.1, -180.3, -60, false]], -60],
  ['the first journey, if it is removed', trip(back), paid, [['out', -280.2, -200, -220.2, -60, false]], -60],
  [
    'only the removed journey, if the other one has a new time',
    trip(flight('back 2', 80.05)),
    paid,
    [['out', -280.2, -200, -220.2, -60, false]],
    -60,
  ],
  ['another flight', trip(flight('out 2', 120.1), back), paid, [['out 2', 40.2, 40.2, 40.2, 0, false]], 0],
  ['a journey with a new price', trip(flight('out', 101), back), paid, [['out', 2, 2, 2, 0, true]], 0],
  ['an added journey', paid, trip(out), [['back', 240.3, 160.1, 180.3, 60, false]], 60],
  ['an exchanged flight that had a discount', trip(flight('out 2', 100)), trip(withBuddy), [['out 2', 30.05, 0, 30.05, 0, false]], 0],
])('lists %s', (_, booking, committed, expected, bundles) => {
  const lines = listJourneys(booking, { committed });
  expect(
    lines.journeys.map(({ journey, totalPrice, baseFare, fareAndBundleCost: { fareCost, bundleCost }, repriced }) => [
      journey.journeyKey,
      totalPrice,
      baseFare,
      fareCost,
      bundleCost,
      repriced,
    ]),
  ).toEqual(expected);
  expect(lines.bundlePrices.price).toBe(bundles);
});

it('compares every journey if the page asks for that', () => {
  // Without `showFareDiff`, a journey with the same key and price is left out, and this list would
  // be empty.
  const { journeys } = listJourneys(paid, { committed: paid, showFareDiff: true });
  expect(journeys.map(({ totalPrice, fareType }) => [totalPrice, fareType])).toEqual([
    [0, 'BZU'],
    [0, 'BZU'],
  ]);
});

it.each([
  ['fareDifference', 'bundleDifference', 'repriceAdjustment'] as const,
  ['fare_difference', 'bundle_difference', 'reprice_adjustment'],
])('uses the prices from the airline, in either spelling (%s)', (fare, bundle, reprice) => {
  // `journeyIndex` is a position in the committed booking, so 0 is `out` and 1 is `back`. The
  // exchange and the seat line must not change the totals: the first has a type that isn't summed
  // here, the second belongs to no journey.
  const lineItems = [
    { journeyIndex: 1, type: fare, totalAmount: -120 },
    { journeyIndex: 1, type: bundle, totalAmount: -30 },
    { journeyIndex: 0, type: reprice, totalAmount: 4.5 },
    { journeyIndex: 0, type: 'exchange', totalAmount: 99 },
    { type: 'seat_changes', totalAmount: 12 },
  ];
  const { journeys, bundlePrices } = listJourneysOfSummary({ lineItems }, trip(out), paid);
  // `out` is still booked and is listed only because it has line items. `back` adds up to -120 -
  // 30 = -150.
  expect(journeys).toMatchObject([
    { journey: out, journeyIndex: 0, totalPrice: 4.5, repriced: true },
    { journey: back, journeyIndex: 1, totalPrice: -150, baseFare: -120, fareAndBundleCost: { bundleCost: -30 }, repriced: false },
  ]);
  expect(bundlePrices.price).toBe(-30);
});

it('lists every removed journey, also one bought with points, for which the airline has no price in dollars', () => {
  const award = flight('out', 0);
  // The points go onto a flight built for this test, since changing the shared `out` would affect
  // `paid` too.
  award.segments[0]!.fares![0]!.passengerFares![0]!.serviceCharges!.push(charge('FarePoints', 9000));
  const { journeys } = listJourneysOfSummary({ lineItems: [] }, trip(back), trip(award, back));
  // With no line items the dollar total is 0, but the points come from the committed booking: 2 ×
  // 9000, negative because the journey is removed. `back` is kept and has no line items, so it is
  // left out.
  expect(journeys.map(({ journey, totalPrice, pointsPrice }) => [journey.journeyKey, totalPrice, pointsPrice])).toEqual([
    ['out', 0, -18_000],
  ]);
});
