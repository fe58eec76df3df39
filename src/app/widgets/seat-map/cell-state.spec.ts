/*
 * Checks how describeSeat combines a seat's availability with the guests' current and earlier
 * seats into a status, a short text and a description. The cases reuse one window seat, and differ
 * in its availability, its holder and whether the map is for display only.
 */
import { aSeatMap } from '../../../testing/seat-maps';
import type { Passenger } from '../../core/model/booking/booking';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import { unitsOfSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { UnitAvailability as State } from '../../core/seats/unit-codes';
import { describeSeat } from './cell-state';

/**
 * The last name "Guest" counts as no name, so the second guest gets a number just like the third,
 * who has no name at all.
 */
const guests: Passenger[] = [
  { passengerKey: 'ann', name: { first: 'Ann', last: 'Lee' } },
  { passengerKey: 'child', name: { first: 'Child', last: 'Guest' } },
  { passengerKey: 'nobody' },
];
const [window] = unitsOfSeatMap(aSeatMap({ rows: [{ count: 1, columns: [1, 3, 7, 9] }] }).seatMap);
const seat = (availability?: State): SeatMapUnit => ({ ...window!, availability });
/**
 * Keeps the unit key of the shared seat, since that key is how a holder is matched to a seat.
 */
const heldBy = ({ passengerKey, name }: Passenger, price = 0): SeatSelection => ({
  passengerKey,
  name,
  segmentKey: 'segment',
  seatMapIndex: 0,
  seatmapReference: 'map',
  departureStation: 'BOS',
  arrivalStation: 'SAN',
  unit: { ...window!, price },
});
const empty = { passengers: guests, selectedSeats: [], originalSelectedSeats: [], displayOnly: false };

// An unknown availability gives null instead of a description, which the optional chaining turns
// into undefined.
it.each([
  [State.Open, 'available', 'display-only'],
  [State.HeldForThisSession, 'available', 'unavailable'],
  [State.ReservedForPnr, 'available', 'reserved-for-pnr'],
  [State.Reserved, 'unavailable', 'unavailable'],
  [State.CheckedIn, 'unavailable', 'unavailable'],
  [State.Blocked, 'unavailable', 'unavailable'],
  [undefined, 'unavailable', 'unavailable'],
  [State.Unknown, undefined, undefined],
])('a seat that is %s is shown as %s, or as %s if nobody is choosing', (availability, choosing, looking) => {
  expect(describeSeat(seat(availability), 0, empty)?.status).toBe(choosing);
  expect(describeSeat(seat(availability), 0, { ...empty, displayOnly: true })?.status).toBe(looking);
});

// Ownership is checked before availability, so even a blocked seat stays selected. The price is
// the 35 stored with the selection, not the 20 passed in.
it.each([State.Open, State.CheckedIn, State.Blocked])('shows guests their own seat and its price, even if it is %s', (availability) => {
  const seating = { ...empty, selectedSeats: [heldBy(guests[0]!, 35)] };
  expect(describeSeat(seat(availability), 20, seating)).toMatchObject({
    status: 'selected',
    text: 'AL',
    details: 'window, Standard, $35, selected for Ann Lee',
  });
  expect(describeSeat(seat(availability), 20, { ...seating, displayOnly: true })).toMatchObject({ status: 'reserved-for-pnr', text: 'AL' });
});

// Needs both an earlier holder and no current one; otherwise a checked-in seat that isn't the
// guest's own is unavailable.
it('offers checked-in guests the seat that they have given up', () => {
  const seating = { ...empty, originalSelectedSeats: [heldBy(guests[0]!)] };
  expect(describeSeat(seat(State.CheckedIn), 12.5, seating)).toMatchObject({ status: 'available', text: '$12.5' });
});

// The number is the guest's index plus one, so index 1 gives G2.
it.each([
  [1, 'G2', 'Child Guest G2'],
  [2, 'G3', 'G3'],
])('guest %i without a name is identified by a number, for screen readers too', (i, text, guest) => {
  const details = `window, Standard, $0, selected for ${guest}`;
  const seating = { ...empty, selectedSeats: [heldBy(guests[i]!)] };
  expect(describeSeat(seat(State.Open), 0, seating)).toMatchObject({ status: 'selected', text, details });
});

it('shows a negative price', () => {
  expect(describeSeat(seat(State.Open), -15, empty)?.text).toBe('−$15');
});
