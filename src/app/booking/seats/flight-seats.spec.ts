/*
 * Checks where a visit to the seats page begins, given the seats before and now, the kind of visit
 * and the address. Each row describes two versions of one trip in a short notation, from which
 * tripWith builds bookings. buildFlights then decides which flights can be shown, and firstSeatOf
 * picks the flight and guest.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { Flows } from '../../core/model/booking/booking-codes';
import type { SeatMapWithFees } from '../../core/seats/seat-map';
import { buildFlights, firstSeatOf } from './flight-seats';

/** Two flights out and one back. For each, a word such as "1A,-,2C" lists the seats of three guests. */
function tripWith(seats: string, [out, back]: readonly [string, string] = ['out', 'back']) {
  // Spaces separate flights and commas separate guests, so '-,-,- -,14C,- -,-,-' gives the second
  // guest a seat on the second flight.
  const flights = seats.split(' ').map((flight, i) => {
    const each = flight.split(',').map((unitDesignator) => (unitDesignator === '-' ? {} : { seats: [{ unitKey: '', unitDesignator }] }));
    // The default keys are 'out 0', 'out 1' and 'back 2'. The number runs through the whole trip,
    // so it equals the flight's index in the expected result.
    return aSegment({ segmentKey: `${i > 1 ? back : out} ${i}`, passengerSegment: aboard(...each) });
  });
  const journeys = [
    aJourney({ journeyKey: out, segments: flights.slice(0, 2) }),
    aJourney({ journeyKey: back, segments: flights.slice(2) }),
  ];
  return aBooking({ guests: [{}, {}, {}], journeys });
}
const NONE = '-,-,- -,-,- -,-,-';

// In first, the flight and the guest count from 0, and a missing guest means that none is chosen.
// For example, going from '1A,2A,3A' to '1A,-,3A' on the first flight changes only the second
// guest's seat, hence [0, 1]. Rows without before are new bookings.
it.each([
  { what: 'the first seat of a new booking', flow: Flows.NewBooking, isUnpaid: true, now: NONE, first: [0] },
  {
    what: 'the only seat of a new booking',
    flow: Flows.NewBooking,
    isUnpaid: true,
    now: '-,-,- -,-,- -,14C,-',
    journeyKey: '',
    first: [2, 1],
  },
  {
    what: 'the only seat of a trip that is booked but unpaid',
    isUnpaid: true,
    before: '-,14C,- -,-,- -,-,-',
    now: '-,14C,- -,-,- -,-,-',
    first: [0, 1],
  },
  {
    what: 'the seat that was pressed last',
    before: NONE,
    now: '1A,2A,3A -,-,- -,-,-',
    passengerKey: 'guest 0',
    pressed: 'guest 1',
    first: [0, 1],
  },
  { what: 'the journey that is edited', flow: Flows.QuickEdit, isUnpaid: true, now: '1A,-,- -,-,- -,-,-', journeyKey: 'back', first: [2] },
  // The trip's page has led the first guest here, who then chose a seat for the second.
  { what: 'the guest who got a seat', before: NONE, now: '-,-,- -,14C,- -,-,-', passengerKey: 'guest 0', first: [1, 1] },
  { what: 'the guest who lost one', before: '1A,2A,3A -,-,- -,-,-', now: '1A,-,3A -,-,- -,-,-', first: [0, 1] },
  { what: 'the guest in the address', before: NONE, now: '1A,2A,3A -,-,- -,-,-', passengerKey: 'guest 2', first: [0, 2] },
  {
    what: 'the same guest without a change',
    before: '1A,-,- -,-,- -,-,-',
    now: '1A,-,- -,-,- -,-,-',
    passengerKey: 'guest 2',
    first: [0, 2],
  },
  { what: 'the journey in the address', before: NONE, now: '1A,-,- -,-,- -,2A,-', journeyKey: 'back', first: [2, 1] },
  { what: 'a seat at check-in', flow: Flows.CheckIn, before: NONE, now: '-,-,- -,-,3A -,-,-', first: [1, 2] },
  {
    what: 'the missing seat',
    flow: Flows.CheckIn,
    before: '1A,2A,- 1A,2A,3A -,-,-',
    now: '1A,2A,- 1A,2A,3A -,-,-',
    hasMaps: true,
    first: [0, 2],
  },
  {
    what: 'the missing seat of the guest in the address',
    before: '-,2A,- -,-,- -,-,-',
    now: '-,2A,- -,-,- -,-,-',
    passengerKey: 'guest 1',
    hasMaps: true,
    first: [1, 1],
  },
  {
    what: 'the flight in the address',
    before: '1A,2A,3A 1A,2A,3A -,-,-',
    now: '1A,2A,3A 1A,2A,3A -,-,-',
    segmentKey: 'out 1',
    passengerKey: 'guest 1',
    first: [1, 1],
  },
  {
    what: 'the seat that did not move along to the new flights',
    flow: Flows.AdjustJourney,
    before: '1A,2A,3A 1A,2A,3A 1A,2A,3A',
    now: '1A,2A,3A 1A,2A,- 1A,2A,3A',
    keys: ['new', 'newer'] as const,
    first: [1, 2],
  },
])(
  'begins with $what',
  ({
    flow = Flows.ModifyBooking,
    isUnpaid = false,
    before,
    now,
    keys,
    journeyKey = 'out',
    hasMaps,
    pressed,
    first: [flight, guest],
    ...place
  }) => {
    // The earlier trip keeps the default journey keys. A row with other keys therefore has
    // journeys that count as new in a flight change.
    const originalBooking = before ? tripWith(before) : null;
    // Without statuses, every flight can be edited, so the rows differ only in which flights are
    // shown and preferred.
    const trip = { flow, isUnpaid, booking: tripWith(now, keys), originalBooking, statuses: null, journeyKey };
    // An empty object is enough for a map, as only its presence matters here. Without one, no
    // guest counts as missing a seat, so most rows depend on changed seats or the address.
    const flights = buildFlights(trip, []).map((each) => ({ ...each, seatMap: hasMaps ? ({} as SeatMapWithFees) : null }));
    // Stands in for the record of presses. Rows without pressed find no guest, and the choice
    // falls to the address or the first change.
    expect(firstSeatOf(trip, flights, place, (places) => places.find((each) => each.passengerKey === pressed))).toEqual({
      seatMapIndex: flight,
      passengerKey: guest === undefined ? undefined : `guest ${guest}`,
    });
  },
);
