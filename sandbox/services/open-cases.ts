import type { Call, Service, Wire } from '../kernel/call';
import { clock } from '../world/clock';
import { operationOf } from '../world/operations';
import type { Segment } from '../world/schedule';
import { stationOf } from '../world/stations';
import { localTime, MINUTE } from '../world/time';
import type { Trip } from '../world/trips';
import { tripsOf } from '../world/trips';
import { memberOf } from './member-of';
import { done } from './session-booking';

/** From so many minutes on a delay leaves the traveller a choice. */
const LONG_DELAY = 180;

const ANY = ['REFUND', 'CREDIT', 'FARE_OVERRIDE', 'ACKNOWLEDGE'];

function about({ booking }: Trip, { flight, from, to, reference }: Segment) {
  const flightId = { origin: from, destination: to, flightNumber: flight.number, flightReference: reference };
  return { bookingKey: booking.key, recordLocator: booking.locator, ...flightId, resolution: null, resolver: null };
}

const atStart = ({ from, departure }: Segment, shift = 0) => localTime(departure + shift * MINUTE, stationOf(from).zone);
const atEnd = ({ to, arrival }: Segment, shift = 0) => localTime(arrival + shift * MINUTE, stationOf(to).zone);

/** What the airline has changed of a member's flights that are still to leave, and nobody has decided about. */
function unresolvedFlights(_: Wire, call: Call) {
  const now = clock.now();
  const trips = tripsOf(memberOf(call), call.world.bookings);
  const flights = trips.flatMap((trip) =>
    trip.journeys.flatMap(({ segments }, i) => segments.map((segment) => ({ trip, segment, movedBy: trip.booking.journeys[i]!.movedBy }))),
  );
  const ahead = flights.filter(({ segment }) => segment.departure > now);
  const faring = ahead.map((each) => ({ ...each, operation: operationOf(each.segment.legs[0]!, now) }));
  return {
    iropedFlights: faring
      .filter(({ operation }) => operation.cancelled)
      .map(({ trip, segment }) => ({ ...about(trip, segment), departureDate: atStart(segment), options: ['REFUND', 'FARE_OVERRIDE'] })),
    delayedFlights: faring
      .filter(({ operation }) => operation.departureDelay >= LONG_DELAY)
      .map(({ trip, segment, operation }) => ({
        ...about(trip, segment),
        scheduledDeparture: atStart(segment),
        estimatedDeparture: atStart(segment, operation.departureDelay),
        options: ANY,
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
        options: ANY,
      })),
    scheduleChangedCanceledFlights: [],
    ...done,
  };
}

/** The airline's own changes, as long as the traveller has not decided. */
export const openCases: Service = {
  path: 'gateway/booking',
  operations: { unresolvedSelfServables: { unresolvedFlights } },
};
