import { Flows } from '../../core/model/booking/booking-codes';
import { unitsOfSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { UnitAvailability } from '../../core/seats/unit-codes';
import { escapeHtml } from '../../ui/modal/escape-html';
import type { FlightSeats } from './flight-seats';
import { upgradedSeatClasses } from './seat-rules';

// Checks that must pass before seats are saved.

const isOpenToChoice = ({ canView, canEdit }: FlightSeats) => canView && canEdit;
const seatsOn = ({ segment }: FlightSeats, seats: readonly SeatSelection[]) =>
  seats.filter(({ segmentKey }) => segmentKey === segment.segmentKey);

/** The flight numbers shown to the traveller, counted from 1; empty for flights that aren't part of the visit. */
export function displayFlightIndices(flights: readonly FlightSeats[]) {
  let count = 0;
  return flights.map(({ canView }) => (canView ? String(++count) : ''));
}

/** The number of seats that must be chosen because bundles include them, limited to the seats available. */
export function countRequiredSeats(flight: FlightSeats, ownSeats: readonly SeatSelection[]) {
  if (!isOpenToChoice(flight) || !flight.seatMap) return 0;
  const own = seatsOn(flight, ownSeats).map(({ unit }) => unit.unitKey);
  const units = unitsOfSeatMap(flight.seatMap.seatMap);
  const isToBeHad = ({ availability, designator, unitKey }: (typeof units)[number]) =>
    (availability === UnitAvailability.Open && !!designator) || own.includes(unitKey);
  return Math.min(flight.bundleCodes.filter((code) => upgradedSeatClasses[code]).length, units.filter(isToBeHad).length);
}

/** For each flight, whether enough seats are chosen for the bundles, whichever guests have them. */
export const seatMapMeetsBundleRequirementsFlags = (
  flights: readonly FlightSeats[],
  selectedSeats: readonly SeatSelection[],
  ownSeats: readonly SeatSelection[],
) => flights.map((flight) => seatsOn(flight, selectedSeats).length >= countRequiredSeats(flight, [...selectedSeats, ...ownSeats]));

/** The message that names the flights with missing seats, as HTML. */
export function getReserveSeatNotificationMessage(flights: readonly FlightSeats[], flags: readonly boolean[]) {
  const numbers = displayFlightIndices(flights);
  const missing = flights.flatMap(({ segment: { designator } }, i) =>
    flags[i] ? [] : [`Flight ${numbers[i]} (${escapeHtml(designator.origin)} to ${escapeHtml(designator.destination)})`],
  );
  if (missing.length === 1) return `Please choose seats on ${missing[0]} before continuing.`;
  const list = missing.map((flight) => `<li>${flight}</li>`).join('');
  return `Please choose your seats on the following flights before continuing:<br /><ul>${list}</ul>`;
}

/**
 * The first flight for which to ask whether the guests want to continue without seats, or -1. At check-in every guest needs a seat;
 * otherwise one seat is enough.
 */
export function findFlightWithoutSeats(
  flights: readonly FlightSeats[],
  selectedSeats: readonly SeatSelection[],
  guestCount: number,
  flow: Flows,
) {
  const needed = flow === Flows.CheckIn ? guestCount : 1;
  return flights.findIndex((flight) => isOpenToChoice(flight) && seatsOn(flight, selectedSeats).length < needed);
}
