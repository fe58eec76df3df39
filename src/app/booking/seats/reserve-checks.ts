import type { Booking, Passenger } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { unitsOfSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { UnitAvailability } from '../../core/seats/unit-codes';
import { escapeHtml } from '../../ui/modal/escape-html';
import type { FlightSeats } from './flight-seats';
import { selectionOf } from './flight-seats';
import { judgeSeat, upgradedSeatClasses } from './seat-rules';

// Checks that must pass before seats are saved.

const isOpenToChoice = ({ canView, canEdit }: FlightSeats) => canView && canEdit;
const seatsOn = ({ segment }: FlightSeats, seats: readonly SeatSelection[]) =>
  seats.filter(({ segmentKey }) => segmentKey === segment.segmentKey);

/** The flight numbers shown to the traveller, counted from 1; empty for flights that aren't part of the visit. */
export function displayFlightIndices(flights: readonly FlightSeats[]) {
  let count = 0;
  return flights.map(({ canView }) => (canView ? String(++count) : ''));
}

/** The guests of the trip, and their seats. */
export interface SeatedGuests {
  booking: Booking;
  guests: readonly Passenger[];
  selectedSeats: readonly SeatSelection[];
  /** The seats already paid for. */
  originalSeats: readonly SeatSelection[];
  /** Seats that are unavailable only to others. */
  ownSeats: readonly SeatSelection[];
}

/**
 * For each flight, the guests whose bundle includes a seat and who have none. Leaves out guests for whom no seat is left that they may take
 * at no cost and without questions.
 */
export const findGuestsWithoutBundleSeat = (flights: readonly FlightSeats[], trip: SeatedGuests) =>
  flights.map((flight, index) => {
    if (!isOpenToChoice(flight)) return [];
    const seated = seatsOn(flight, trip.selectedSeats).map(({ passengerKey }) => passengerKey);
    const lacksSeat = ({ passengerKey }: Passenger, i: number) =>
      !!upgradedSeatClasses[flight.bundleCodes[i] ?? ''] && !seated.includes(passengerKey);
    return trip.guests.filter((guest, i) => lacksSeat(guest, i) && hasSeatFor(guest, flights, index, trip));
  });

function hasSeatFor(guest: Passenger, flights: readonly FlightSeats[], seatMapIndex: number, trip: SeatedGuests) {
  const flight = flights[seatMapIndex]!;
  const own = seatsOn(flight, trip.ownSeats).map(({ unit }) => unit.unitKey);
  const units = flight.seatMap ? unitsOfSeatMap(flight.seatMap.seatMap) : [];
  return units.some((unit) => {
    const isFree = (unit.availability === UnitAvailability.Open && !!unit.designator) || own.includes(unit.unitKey);
    const tap = isFree && selectionOf(flights, seatMapIndex, guest, unit);
    return tap && !tap.unit.price && judgeSeat(tap, { ...trip, flight, seatMapIndex }).is === 'added';
  });
}

/**
 * The message that names the flights with missing seats and the guests who need them, as HTML. `names` has a list for each flight. Guests are
 * counted if it is a whole group of them, and so are the flights if the same guests need seats on all of them.
 */
export function getReserveSeatNotificationMessage(
  flights: readonly FlightSeats[],
  names: readonly (readonly string[])[],
  guestCount: number,
) {
  const numbers = displayFlightIndices(flights);
  const missing = flights.flatMap(({ segment: { designator } }, i) => {
    const flight = `Flight ${numbers[i]} (${escapeHtml(designator.origin)} to ${escapeHtml(designator.destination)})`;
    const { length } = names[i]!;
    const isEverybody = length > 2 && length === guestCount;
    const guests = isEverybody ? `all ${length} guests` : escapeHtml(new Intl.ListFormat('en-US').format(names[i]!));
    return length ? [{ flight, count: length, guests }] : [];
  });
  const [first] = missing;
  const shown = numbers.filter(Boolean).length;
  if (first && missing.length === 1)
    return `Please choose ${first.count > 1 ? 'seats' : 'a seat'} for ${first.guests} on ${first.flight} before continuing.`;
  if (first && missing.length === shown && missing.every(({ guests }) => guests === first.guests))
    return `Please choose seats for ${first.guests} on ${shown === 2 ? 'both' : `all ${shown}`} flights before continuing.`;
  const list = missing.map(({ flight, guests }) => `<li>${flight}: ${guests}</li>`).join('');
  return `Please choose your seats on the following flights before continuing:<ul class="mt-2 text-left">${list}</ul>`;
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
