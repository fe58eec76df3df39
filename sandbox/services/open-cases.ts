import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking } from '../world/booking';
import { scheduleOf } from '../world/booking';
import { clock } from '../world/clock';
import { isNear, operationOf } from '../world/operations';
import { payBack } from '../world/payments';
import { isCancelled } from '../world/rental-cars';
import { removeJourney } from '../world/sale';
import type { Segment } from '../world/schedule';
import { stationOf } from '../world/stations';
import { localTime, MINUTE } from '../world/time';
import type { Trip } from '../world/trips';
import { tripsOf } from '../world/trips';
import { memberOf } from './member-of';
import { done } from './session-booking';

/** A delay of this many minutes or more gives the traveller a choice. */
const LONG_DELAY = 180;

const ANY = ['REFUND', 'CREDIT', 'FARE_OVERRIDE', 'ACKNOWLEDGE'];

function about({ booking }: Trip, { flight, from, to, reference }: Segment) {
  const flightId = { origin: from, destination: to, flightNumber: flight.number, flightReference: reference };
  return { bookingKey: booking.key, recordLocator: booking.locator, ...flightId, resolution: null, resolver: null };
}

const atStart = ({ from, departure }: Segment, shift = 0) => localTime(departure + shift * MINUTE, stationOf(from).zone);
const atEnd = ({ to, arrival }: Segment, shift = 0) => localTime(arrival + shift * MINUTE, stationOf(to).zone);

const optionsOf = ({ booking }: Trip, usual: string[]) => booking.choices ?? usual;

/** The airline's changes to a member's upcoming flights. */
function casesOf(trips: readonly Trip[]) {
  const now = clock.now();
  const flights = trips.flatMap((trip) =>
    trip.journeys.flatMap(({ segments }, i) => segments.map((segment) => ({ trip, segment, movedBy: trip.booking.journeys[i]!.movedBy }))),
  );
  const ahead = flights.filter(({ segment }) => segment.departure > now);
  const faring = ahead.map((each) => ({ ...each, operation: operationOf(each.segment.legs[0]!, now) }));
  return {
    iropedFlights: faring
      .filter(({ operation, segment }) => operation.cancelled && isNear(segment.legs[0]!, now))
      .map(({ trip, segment }) => ({
        ...about(trip, segment),
        departureDate: atStart(segment),
        options: optionsOf(trip, ['REFUND', 'FARE_OVERRIDE']),
      })),
    delayedFlights: faring
      .filter(({ operation }) => operation.departureDelay >= LONG_DELAY)
      .map(({ trip, segment, operation }) => ({
        ...about(trip, segment),
        scheduledDeparture: atStart(segment),
        estimatedDeparture: atStart(segment, operation.departureDelay),
        options: optionsOf(trip, ANY),
      })),
    scheduleChangedFlights: ahead
      .filter(({ movedBy }) => movedBy)
      .map(({ trip, segment, movedBy }) => ({
        ...about(trip, segment),
        originalDepartureDate: atStart(segment, -movedBy!),
        originalArrivalDate: atEnd(segment, -movedBy!),
        oldDepartureDate: atStart(segment, -movedBy!),
        oldArrivalDate: atEnd(segment, -movedBy!),
        newFlightNumber: segment.flight.number,
        oldFlightNumber: segment.flight.number,
        oldCarrierCode: 'Q3',
        oldOpSuffix: null,
        options: optionsOf(trip, ANY),
      })),
    scheduleChangedCanceledFlights: faring
      .filter(({ operation, segment }) => operation.cancelled && !isNear(segment.legs[0]!, now))
      .map(({ trip, segment }) => ({ ...about(trip, segment), options: optionsOf(trip, ['REFUND']) })),
  };
}

type Kind = keyof ReturnType<typeof casesOf>;

/** Whether the airline owes the guests another flight. */
export function mayMoveForNothing(booking: Booking) {
  const trip = { booking: booking as Trip['booking'], journeys: booking.journeys.map(scheduleOf) };
  return Object.entries(casesOf([trip])).some(
    ([kind, flights]) => !booking.decided?.includes(kind) && flights.some(({ options }) => options.includes('FARE_OVERRIDE')),
  );
}

/** The changes that the traveller hasn't decided about yet. */
function unresolvedFlights(_: Wire, call: Call) {
  const trips = tripsOf(memberOf(call), call.world.bookings);
  const cases = Object.entries(casesOf(trips)).map(([kind, flights]) => {
    const isOpen = ({ bookingKey }: { bookingKey: string }) =>
      !trips.find(({ booking }) => booking.key === bookingKey)?.booking.decided?.includes(kind);
    return [kind, (flights as { bookingKey: string }[]).filter(isOpen)];
  });
  return { ...Object.fromEntries(cases), ...done };
}

/** Closes a case of one kind. A refund or a credit removes the given journey from the trip, or all journeys if none is given. */
const resolve =
  (kind: Kind) =>
  ({ input: { bookingKey, choice, journeyKey } }: Wire, call: Call) => {
    const member = memberOf(call);
    const trip = tripsOf(member, call.world.bookings).find(({ booking }) => booking.key === bookingKey);
    if (!trip || trip.booking.decided?.includes(kind)) throw new Refusal('SS1', 'There is nothing to decide.');
    const flights = casesOf([trip])[kind];
    // After a change of flights, the flight that the case was about is no longer on the trip.
    if (!flights.length && choice !== 'FARE_OVERRIDE') throw new Refusal('SS1', 'There is nothing to decide.');
    if (flights.length && !flights.some(({ options }) => options.includes(choice))) throw new Refusal('SS2', 'This was not offered.');
    const booking = structuredClone(trip.booking);
    // When a single journey is removed, its case goes with it. The cases of the other journeys stay open.
    if (flights.length && (!journeyKey || choice === 'ACKNOWLEDGE')) booking.decided = [...(booking.decided ?? []), kind];
    if (choice === 'REFUND' || choice === 'CREDIT') {
      const gone = booking.journeys.filter(({ key }) => !journeyKey || key === journeyKey);
      if (!gone.length) throw new Refusal('SS3', 'No such flight.');
      for (const journey of gone) removeJourney(booking, journey);
      for (const rental of booking.rentals ?? []) if (!isCancelled(rental)) rental.next = 'cancel';
      payBack(booking, trip.booking, choice === 'REFUND');
    }
    call.world.bookings.keep(booking, member);
    return done;
  };

/** Leaves the rest of the trip to the support team. */
function leaveToTeam({ input: { bookingKey } }: Wire, call: Call) {
  const member = memberOf(call);
  const trip = tripsOf(member, call.world.bookings).find(({ booking }) => booking.key === bookingKey);
  if (!trip) throw new Refusal('SS1', 'There is nothing to decide.');
  call.world.bookings.keep({ ...structuredClone(trip.booking), decided: Object.keys(casesOf([trip])) }, member);
  return done;
}

/** Changes by the airline that the traveller still has to decide about. */
export const openCases: Service = {
  path: 'gateway/booking',
  operations: {
    unresolvedSelfServables: { unresolvedFlights },
    resolveScheduleChanges: { resolveScheduleChange: resolve('scheduleChangedFlights') },
    selfResolveDelayedFlight: { selfResolveDelayedFlight: resolve('delayedFlights') },
    selfResolveIropedFlight: { selfResolveIropedFlight: resolve('iropedFlights') },
    selfResolveScheduleChangedCanceledFlight: {
      selfResolveScheduleChangedCanceledFlight: resolve('scheduleChangedCanceledFlights'),
    },
    resolvePartiallyFlown: { resolvePartiallyFlown: leaveToTeam },
  },
};
