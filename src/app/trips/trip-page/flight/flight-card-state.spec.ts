import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import type { Booking } from '../../../core/model/booking/booking';
import { ProductClass } from '../../../core/model/booking/booking-codes';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import type { StatusPack } from '../../../core/model/flights/flight-status';
import { FlightStatus } from '../../../core/model/flights/flight-status';
import { SelfServableReason } from '../../../core/booking/self-service/self-servable-info';
import type { LoadedTrip } from '../../trip/trip-service';
import type { FlightActions } from './flight-card-state';
import { flightCardState } from './flight-card-state';

/** There and back, with a fare of this class on the way back. */
function thereAndBack(productClass: ProductClass = ProductClass.G, booking: Partial<Booking> = {}, ssrCode = 'WIFI') {
  const flight = (key: string, fare: ProductClass) =>
    aJourney({
      journeyKey: key,
      segments: [
        aSegment({
          fares: [{ productClass: fare }],
          legs: [aLeg({ legKey: `${key} leg` })],
          passengerSegment: aboard({ ssrs: key === 'out' ? [{ ssrCode, ssrKey: ssrCode }] : [] }),
        }),
      ],
    });
  return aBooking({ journeys: [flight('out', ProductClass.G), flight('back', productClass)], guests: [{}], ...booking });
}

const pack = (status: FlightStatus): StatusPack => ({ status, description: '', statuses: [] });
const packs = (...statuses: FlightStatus[]) => ({ journeyStatusPacks: statuses.map(pack) });
const open = {
  selfServableInfo: {
    selfServableReason: SelfServableReason.Delayed,
    selfServableChoices: [SelfServableChoice.REFUND],
    scheduleChanges: [],
  },
};
const trip = (more: Partial<LoadedTrip> = {}) => aLoadedTrip({ booking: thereAndBack(), ...more });
const due = (balanceDue: number, booking: Partial<Booking> = {}) => ({
  booking: thereAndBack(undefined, { breakdown: { balanceDue }, ...booking }),
});

const offered = ({ next, ...changes }: FlightActions) => [
  ...(next ? [next] : []),
  ...Object.keys(changes).filter((name) => changes[name as keyof typeof changes]),
];
const { Cancelled, Delayed, InProgress, OnTime, Past } = FlightStatus;

it.each<[string, LoadedTrip, outbound: string[], inbound?: string[]]>([
  ['as booked', trip(), ['change', 'cancelFlight']],
  ['on a fare that cannot be changed, for one flight of it', trip({ booking: thereAndBack(ProductClass.NO) }), ['cancelReservation']],
  ['of the government', trip({ booking: thereAndBack(ProductClass.FG) }), ['cancelFlight']],
  ['paid in points', trip({ booking: thereAndBack(undefined, { payments: [{ code: 'LP' }] }) }), ['cancelFlight']],
  ['with more than a way there and back', trip({ specialBooking: true }), ['cancelFlight']],
  ['of a group', trip({ groupBooking: true, ...open, ...packs(Delayed, Delayed) }), []],
  ['of staff', trip({ nonrevBooking: true }), []],
  ['with another airline', trip({ interlineBooking: true }), []],
  ['read from the device', trip({ ...due(25), ...open, ...packs(Delayed, OnTime), offlineView: true }), []],
  [
    'checked in for one way',
    trip({ hasBoardingPass: [true, false] }),
    ['View Boarding Pass', 'change', 'cancelFlight', 'uncheck'],
    ['change', 'cancelFlight'],
  ],
  [
    'too late for one way',
    trip({ canAdjustJourneyFlags: [false, true], hasBoardingPass: [true, false] }),
    ['View Boarding Pass'],
    ['change', 'cancelFlight'],
  ],
  [
    'to check in for one way',
    trip({ eligibleForCheckIn: [true, false] }),
    ['Check In', 'change', 'cancelFlight'],
    ['change', 'cancelFlight'],
  ],
  [
    'on the watch list, to check in for one way',
    trip({ booking: thereAndBack(undefined, { queues: [{ code: 'YLWVFY' }] }), eligibleForCheckIn: [true, false] }),
    ['Action Required', 'change', 'cancelFlight'],
    ['change', 'cancelFlight'],
  ],
  ['late, with a choice to make', trip({ ...open, ...packs(Delayed, OnTime) }), ['refundOrRebook'], []],
  ['on time again, the choice still open', trip({ ...open, ...packs(OnTime, InProgress) }), ['change', 'cancelFlight']],
  [
    'cancelled, nobody signed in',
    trip({ flags: { ...trip().flags, journeyCanceledFlags: [true, false] }, ...packs(Cancelled, OnTime) }),
    [],
    ['change', 'cancelFlight'],
  ],
  ['with money due', trip(due(25)), ['Pay Now', 'change', 'cancelFlight']],
  ['with money owed back', trip(due(-25)), ['change', 'cancelFlight']],
  [
    'unpaid at the agency, check-in open for one way',
    trip({ ...due(25), gdsBooking: true, eligibleForCheckIn: [true, false] }),
    ['Pay Now', 'change', 'cancelFlight'],
    ['change', 'cancelFlight'],
  ],
])('a trip %s', (_, loaded, outbound, inbound = outbound) => {
  expect([0, 1].map((index) => offered(flightCardState(loaded, index).actions))).toEqual([outbound, inbound]);
});

it('offers neither refund nor payment for a flight that has left or landed', () => {
  const [first, second] = trip().flightStatusResults;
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
  expect([0, 1].map((index) => offered(flightCardState(loaded, index).actions))).toEqual([[], ['Pay Now', 'refundOrRebook']]);
});

it.each<[string, Partial<LoadedTrip>, string]>([
  ['most fares', {}, 'Flight Credit'],
  ['a corporate fare, whatever was bought with it', { booking: thereAndBack(ProductClass.BY, {}, 'OFOP') }, 'See Fare Rules'],
  ['a bought refund', { booking: thereAndBack(ProductClass.NO, {}, 'OFOP') }, 'Fully Refundable'],
  ['the government', { booking: thereAndBack(ProductClass.FG) }, 'Fully Refundable'],
  ['a fare that cannot be changed', { booking: thereAndBack(ProductClass.NO) }, 'Non-Refundable'],
  ['another airline', { interlineBooking: true }, ''],
  ['a flight that the airline has cancelled', { flags: { ...trip().flags, journeyCanceledFlags: [true, false] } }, ''],
])('tells what comes back of %s', (_, more, text) => {
  expect(flightCardState(trip(more), 0).refundEligibility).toBe(text);
});

it('tells what comes back flight by flight', () => {
  const booking = thereAndBack(undefined, {}, 'OFOP');
  expect([0, 1].map((index) => flightCardState(trip({ booking }), index).refundEligibility)).toEqual(['Fully Refundable', 'Flight Credit']);
});

it('says why a flight can no longer be changed, but not to whom it can be offered again', () => {
  const late = { canAdjustJourneyFlags: [false, true], adjustRestrictionMessages: ['Too late', ''] };
  const told = (more: Partial<LoadedTrip>) => [0, 1].map((index) => flightCardState(trip({ ...late, ...more }), index).restriction);
  expect(told({})).toEqual(['Too late', '']);
  expect(told({ ...open, ...packs(Delayed, OnTime) })).toEqual(['', '']);
  expect(told({ offlineView: true })).toEqual(['', '']);
});

it.each<[string, Partial<LoadedTrip>, canChange: boolean, canCancelOrRemovePassenger: boolean]>([
  ['the app', {}, true, true],
  ['an agency', { gdsBooking: true }, false, false],
  ['an agency, by its system', { booking: thereAndBack(undefined, { systemCode: '1A' }) }, false, false],
  ['a company', { booking: thereAndBack(ProductClass.BY) }, false, true],
])('knows what guests of %s have to ask somebody else for', (_, more, canChange, canCancelOrRemovePassenger) => {
  expect(flightCardState(trip(more), 0)).toMatchObject({ canChange, canCancelOrRemovePassenger });
});
