/*
 * Checks what flightCardState returns for one flight of a loaded trip: the actions on offer, the
 * refund text, the restriction and what guests may change themselves. The cases start from the
 * same round trip and spread partial trips over it, so a later part replaces an earlier one with
 * the same field. Index 0 is the outbound flight and index 1 the return flight. Many cases put the
 * special fare on the return flight and look at the outbound card, which shows whether a rule
 * counts for the whole trip or for one flight.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { SelfServableReason } from '../../../core/booking/self-service/self-servable-info';
import type { Booking } from '../../../core/model/booking/booking';
import { ProductClass } from '../../../core/model/booking/booking-codes';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import type { FlightStatusResult, StatusPack } from '../../../core/model/flights/flight-status';
import { FlightStatus } from '../../../core/model/flights/flight-status';
import { LegStatus } from '../../../core/model/wire-enums';
import type { LoadedTrip } from '../../trip/trip-service';
import type { FlightActions } from './flight-card-state';
import { flightCardState } from './flight-card-state';

/** A round trip. `productClass` is the fare of the return flight, `status` that of the outbound one. */
function thereAndBack(productClass: ProductClass = ProductClass.G, booking: Partial<Booking> = {}, ssrCode = 'WIFI', status?: LegStatus) {
  // Only the outbound flight gets the leg status and the add-on; the return flight has neither.
  // The leg key is built from the flight's key, for example 'out leg', and tests that set actual
  // times have to use the same key.
  const flight = (key: string, fare: ProductClass) =>
    aJourney({
      journeyKey: key,
      segments: [
        aSegment({
          fares: [{ productClass: fare }],
          legs: [aLeg({ legKey: `${key} leg`, legInfo: key === 'out' ? { status } : {} })],
          passengerSegment: aboard({ ssrs: key === 'out' ? [{ ssrCode, ssrKey: ssrCode }] : [] }),
        }),
      ],
    });
  // The outbound fare stays G whatever productClass says. The overrides come last, so they can
  // replace even the journeys.
  return aBooking({ journeys: [flight('out', ProductClass.G), flight('back', productClass)], guests: [{}], ...booking });
}

const pack = (status: FlightStatus): StatusPack => ({ status, description: '', statuses: [] });
/**
 * The position is the flight's index: packs(Delayed, OnTime) makes the outbound flight late and
 * leaves the return flight on time.
 */
const packs = (...statuses: FlightStatus[]) => ({ journeyStatusPacks: statuses.map(pack) });
/**
 * An open choice from the airline. It replaces the trip's whole selfServableInfo and leaves
 * `unknown` unset, so the choices count as known.
 */
const open = {
  selfServableInfo: {
    selfServableReason: SelfServableReason.Delayed,
    selfServableChoices: [SelfServableChoice.REFUND],
    scheduleChanges: [],
  },
};
const trip = (more: Partial<LoadedTrip> = {}) => aLoadedTrip({ booking: thereAndBack(), ...more });
/**
 * The undefined arguments bring in the defaults, fare G and the WIFI add-on, so the canceled
 * outbound leg is the only difference from the usual trip.
 */
const cancelled = { booking: thereAndBack(undefined, {}, undefined, LegStatus.Canceled) };
/**
 * A positive balance is owed by the guests and a negative one is owed to them: 25 leads to 'Pay
 * Now', while -25 adds no action.
 */
const due = (balanceDue: number, booking: Partial<Booking> = {}) => ({
  booking: thereAndBack(undefined, { breakdown: { balanceDue }, ...booking }),
});

/**
 * Flattens the actions into a list: the next step first, if there is one, then the names of the
 * changes that are truthy. The comparison is by order, so the expected lists also follow the order
 * of the keys in the actions.
 */
const offered = ({ next, ...changes }: FlightActions) => [
  ...(next ? [next] : []),
  ...Object.keys(changes).filter((name) => changes[name as keyof typeof changes]),
];
const { Cancelled, Delayed, InProgress, OnTime, Past } = FlightStatus;

// The pass comes in through the third argument. The table below calls without it, and its trip
// read from the device offers nothing, despite a balance due and an open choice.
it('offers the saved boarding pass of a trip that is read from the device', () => {
  expect(flightCardState(trip({ offlineView: true }), 0, { hasSavedPass: true }).actions.next).toBe('View Boarding Pass');
});

// Each row holds the end of the title, the trip, the outbound actions and, if they differ, the
// return actions. Some rows combine conditions to show which one wins: with 25 due and an open
// check-in, 'Pay Now' takes the place of 'Check In', and a group gets no action even if both
// flights are late and a choice is open. A flight that can't be adjusted loses change,
// cancelFlight and uncheck but keeps its boarding pass.
it.each<[string, LoadedTrip, outbound: string[], inbound?: string[]]>([
  ['as booked', trip(), ['change', 'cancelFlight']],
  ['with a No Flex fare on one flight', trip({ booking: thereAndBack(ProductClass.NO) }), ['cancelReservation']],
  ['on a government fare', trip({ booking: thereAndBack(ProductClass.FG) }), ['cancelFlight']],
  ['paid in points', trip({ booking: thereAndBack(undefined, { payments: [{ code: 'LP' }] }) }), ['cancelFlight']],
  ['that isn’t a simple round trip', trip({ specialBooking: true }), ['cancelFlight']],
  ['of a group', trip({ groupBooking: true, ...open, ...packs(Delayed, Delayed) }), []],
  ['of staff', trip({ nonrevBooking: true }), []],
  ['with another airline', trip({ interlineBooking: true }), []],
  ['read from the device', trip({ ...due(25), ...open, ...packs(Delayed, OnTime), offlineView: true }), []],
  [
    'checked in for one flight',
    trip({ hasBoardingPass: [true, false] }),
    ['View Boarding Pass', 'change', 'cancelFlight', 'uncheck'],
    ['change', 'cancelFlight'],
  ],
  [
    'too close to the departure of one flight',
    trip({ canAdjustJourneyFlags: [false, true], hasBoardingPass: [true, false] }),
    ['View Boarding Pass'],
    ['change', 'cancelFlight'],
  ],
  [
    'with an open check-in for one flight',
    trip({ eligibleForCheckIn: [true, false] }),
    ['Check In', 'change', 'cancelFlight'],
    ['change', 'cancelFlight'],
  ],
  [
    'on the watch list, with an open check-in for one flight',
    trip({ booking: thereAndBack(undefined, { queues: [{ code: 'YLWVFY' }] }), eligibleForCheckIn: [true, false] }),
    ['Action Required', 'change', 'cancelFlight'],
    ['change', 'cancelFlight'],
  ],
  ['that is late, with a choice to make', trip({ ...open, ...packs(Delayed, OnTime) }), ['refundOrRebook'], []],
  ['on time again, with the choice still open', trip({ ...open, ...packs(OnTime, InProgress) }), ['refundOrRebook']],
  ['that is cancelled while nobody is signed in', trip({ ...cancelled, ...packs(Cancelled, OnTime) }), [], ['change', 'cancelFlight']],
  ['with a balance due', trip(due(25)), ['Pay Now', 'change', 'cancelFlight']],
  ['with a refund due', trip(due(-25)), ['change', 'cancelFlight']],
  [
    'unpaid at the agency, with an open check-in for one flight',
    trip({ ...due(25), gdsBooking: true, eligibleForCheckIn: [true, false] }),
    ['Pay Now', 'change', 'cancelFlight'],
    ['change', 'cancelFlight'],
  ],
])('shows the right actions for a trip %s', (_, loaded, outbound, inbound = outbound) => {
  // A row without a fourth entry expects the same list for both flights, because inbound defaults
  // to outbound.
  expect([0, 1].map((index) => offered(flightCardState(loaded, index).actions))).toEqual([outbound, inbound]);
});

/** The guests land at 12:24 pm, but the second flight closes at 9:45 am. */
function missedConnection() {
  // Both segments belong to one journey, so the trip has a single card, at index 0.
  const [first, second] = [aSegment({ legs: [aLeg({ legKey: 'first' })] }), aSegment({ legs: [aLeg({ legKey: 'second' })] })];
  const booking = aBooking({ journeys: [aJourney({ segments: [first, second] })], guests: [{}] });
  // The first leg lands 2 hours and 39 minutes after the gate of the second has closed. The cast
  // hides absent fields from the type check: if flightCardState begins to read another field, it
  // gets undefined here.
  const status = {
    journey: booking.journeys[0],
    departureDisplayTimes: {},
    actualDepartureDateTimes: {},
    actualArrivalDateTimes: {},
    arrivalDisplayTimes: { first: { time: '2024-05-01T12:24:00' }, second: { time: '2024-05-01T11:42:00' } },
    gateClosedDisplayTimes: { second: { time: '2024-05-01T09:45:00' } },
  } as unknown as FlightStatusResult;
  return { booking, status };
}

it('doesn’t tell guests on their way when the flight that they have missed arrives', () => {
  const { booking, status } = missedConnection();
  // The first leg has departed, which sets this case apart from the table below, where nobody has
  // left yet.
  const left = { ...status, actualDepartureDateTimes: { first: '2024-05-01T11:05:00' } };
  const journeyStatusPacks = [{ ...pack(Delayed), description: 'Q32 to ATL - Taxiing to Gate' }];
  const loaded = aLoadedTrip({ booking, flightStatusResults: [left], journeyStatusPacks, canAdjustJourneyFlags: [false] });
  // The status stays Delayed, but the text about the arriving flight has to be gone: pack(Delayed)
  // has an empty description.
  expect(flightCardState(loaded, 0)).toMatchObject({ restriction: '', statusPack: pack(Delayed) });
});

/**
 * Keeps the usual selfServableInfo and only marks the choices as unknown, since a bare object
 * would drop its other fields.
 */
const unknown: Partial<LoadedTrip> = { selfServableInfo: { ...trip().selfServableInfo, unknown: 'support' } };

it.each<[string, Partial<LoadedTrip>, string[]]>([
  ['can’t see whether the airline offers a free one', unknown, []],
  ['have no free choice', {}, ['change', 'cancelFlight']],
  ['have a free choice', { ...open, ...packs(Delayed, OnTime) }, ['refundOrRebook']],
])('sells no change to guests who miss their connection and %s', (_, more, actions) => {
  const { booking, status } = missedConnection();
  // The row's own fields come last, so the row with a free choice also replaces the status packs.
  const loaded = aLoadedTrip({ booking, flightStatusResults: [status], ...packs(Delayed), ...more });
  expect(offered(flightCardState(loaded, 0).actions)).toEqual(actions);
});

it.each([
  [false, unknown, []],
  [true, {}, ['cancelReservation']],
])('offers to cancel a No Flex trip only if the choices for its cancelled flight are known (%s)', (_, more, actions) => {
  // The canceled flight is the outbound one, while the card under test belongs to the return
  // flight. The status of one flight therefore affects what the other card offers.
  const booking = thereAndBack(ProductClass.NO, {}, undefined, LegStatus.Canceled);
  expect(offered(flightCardState(trip({ booking, ...packs(Cancelled, OnTime), ...more }), 1).actions)).toEqual(actions);
});

it('offers no refund for a flight that has left, and no payment after the landing', () => {
  const [first, second] = trip().flightStatusResults;
  // Departure and landing are both set for the outbound leg, under the key that thereAndBack gives
  // it.
  const flown = {
    ...first!,
    actualDepartureDateTimes: { 'out leg': '2024-05-01T10:00:00' },
    actualArrivalDateTimes: { 'out leg': '2024-05-01T15:20:00' },
  };
  const loaded = trip({
    ...due(25),
    ...open,
    ...packs(Past, Delayed),
    gdsBooking: true,
    hasBoardingPass: [true, true],
    flightStatusResults: [flown, second!],
  });
  // The balance and the choice belong to the whole trip, yet the landed flight offers neither. On
  // the return flight 'Pay Now' goes before the boarding pass, which is there for both flights.
  expect([0, 1].map((index) => offered(flightCardState(loaded, index).actions))).toEqual([[], ['Pay Now', 'refundOrRebook']]);
});

// The cases look at the outbound flight, whose own fare is G. A government or corporate fare on
// the return flight changes its text, while a No Flex fare there doesn't. The corporate fare also
// outweighs the add-on OFOP, which otherwise gives 'Fully Refundable'. An empty text means that no
// refund is promised.
it.each<[string, Partial<LoadedTrip>, string]>([
  ['most fares', {}, 'Flight Credit'],
  ['a corporate fare, even with a refundable add-on', { booking: thereAndBack(ProductClass.BY, {}, 'OFOP') }, 'See Fare Rules'],
  ['a fare with a refundable add-on', { booking: thereAndBack(ProductClass.NO, {}, 'OFOP') }, 'Fully Refundable'],
  ['a government fare', { booking: thereAndBack(ProductClass.FG) }, 'Fully Refundable'],
  ['a flight beside a No Flex fare', { booking: thereAndBack(ProductClass.NO) }, 'Flight Credit'],
  ['another airline', { interlineBooking: true }, ''],
  ['a group', { groupBooking: true }, ''],
  ['guests on standby', { nonrevBooking: true }, ''],
  ['a flight that the airline has cancelled', cancelled, ''],
  ['a late flight, if nobody knows what the airline offers', { ...unknown, ...packs(Delayed, OnTime) }, ''],
  ['a flight that the airline may have moved', unknown, 'Usually Flight Credit'],
  ['a flight that is on time again, while the refund is still on offer', { ...open, ...packs(OnTime, OnTime) }, 'Fully Refundable'],
  ['a cancelled flight for which the airline offers a refund', { ...cancelled, ...open, ...packs(Cancelled, OnTime) }, 'Fully Refundable'],
])('shows the refund for %s', (_, more, text) => {
  expect(flightCardState(trip(more), 0).refundEligibility).toBe(text);
});

it('shows that a No Flex fare is refundable on the day of the purchase only', () => {
  const booking = thereAndBack(ProductClass.NO, { info: { bookedDate: '2024-04-20T12:00:00Z' } });
  // The clock is set before the state is computed, so both calls get the same booking and differ
  // only in the time.
  const shown = (now: string) => {
    vi.setSystemTime(now);
    return flightCardState(trip({ booking }), 1).refundEligibility;
  };
  // The booking was made on April 20 at 12:00 UTC, so the two moments are 23 and 25 hours later,
  // one on each side of the limit. Index 1 is the flight with the No Flex fare.
  expect(['2024-04-21T11:00:00Z', '2024-04-21T13:00:00Z'].map(shown)).toEqual(['Fully Refundable', 'Non-Refundable']);
  // Ends the mocked date, so that it doesn't carry over into the tests below.
  vi.useRealTimers();
});

it('shows the refund for each flight', () => {
  // The add-on is on the outbound flight alone, so the return flight keeps the text of its fare.
  const booking = thereAndBack(undefined, {}, 'OFOP');
  expect([0, 1].map((index) => flightCardState(trip({ booking }), index).refundEligibility)).toEqual(['Fully Refundable', 'Flight Credit']);
});

it('explains why a flight can no longer be changed, unless the airline offers a choice for it', () => {
  const late = { canAdjustJourneyFlags: [false, true], adjustRestrictionMessages: ['Too late', ''] };
  // The changes come after `late`, and both cards are read, so a message that slips onto the other
  // flight shows up.
  const told = (more: Partial<LoadedTrip>) => [0, 1].map((index) => flightCardState(trip({ ...late, ...more }), index).restriction);
  expect(told({})).toEqual(['Too late', '']);
  expect(told({ ...open, ...packs(Delayed, OnTime) })).toEqual(['', '']);
  expect(told({ offlineView: true })).toEqual(['', '']);
});

it('says who can change a trip that guests can’t change here, unless the airline has changed it or it is too late', () => {
  const told = (more: Partial<LoadedTrip>) => flightCardState(trip(more), 0).restriction;
  const kinds: Partial<LoadedTrip>[] = [{ groupBooking: true }, { nonrevBooking: true }, { interlineBooking: true }];
  const support = 'To change or cancel this trip, please contact Guest Support.';
  expect(kinds.map(told)).toEqual([support, support, support]);
  // With both flags set, the agency's text replaces the one about Guest Support.
  expect(told({ groupBooking: true, gdsBooking: true })).toBe(
    'To change or cancel this trip, please contact the travel agency that booked your flight.',
  );
  // Copies the usual flags, so that the last case below differs in journeyChangedFlags alone.
  const { flags } = trip();
  const others: Partial<LoadedTrip>[] = [
    { offlineView: true },
    { canAdjustJourneyFlags: [false, true] },
    cancelled,
    { flags: { ...flags, journeyChangedFlags: [true, false] } },
  ];
  // All four are group bookings, which would show the support text; each added condition has to
  // silence it by itself.
  expect(others.map((more) => told({ groupBooking: true, ...more }))).toEqual(['', '', '', '']);
});

// An agency is recognized by the flag or by the booking's system code, and either one rules out
// both abilities. A corporate fare, here on the return flight, rules out the change but not the
// cancellation.
it.each<[string, Partial<LoadedTrip>, canChange: boolean, canCancelOrRemovePassenger: boolean]>([
  ['the app', {}, true, true],
  ['an agency', { gdsBooking: true }, false, false],
  ['an agency, by its system', { booking: thereAndBack(undefined, { systemCode: '1A' }) }, false, false],
  ['a company', { booking: thereAndBack(ProductClass.BY) }, false, true],
])('knows what guests who booked with %s can change themselves', (_, more, canChange, canCancelOrRemovePassenger) => {
  expect(flightCardState(trip(more), 0)).toMatchObject({ canChange, canCancelOrRemovePassenger });
});
