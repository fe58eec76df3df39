/*
 * Checks where `changedPlaces` finds a difference between two bookings and in which order it lists
 * the places. Trips are written as short strings, from which `tripWith` builds whole bookings.
 * Each case builds the committed trip and the present one, compares them, and spells out the
 * expected places from an equally short notation.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import { BundleCode } from './bundles';
import { changedPlaces } from './changed-places';

interface Case {
  what: string;
  kind: Parameters<typeof changedPlaces>[0];
  /**
   * The committed trip. Left out for a new booking, for which `changedPlaces` then gets null.
   */
  before?: string;
  now: string;
  /** The flights of the booking, if they aren't the committed ones. */
  keys?: [out: string, back: string];
  bundleCode?: BundleCode;
  /**
   * Makes a trip with a committed state count as still in the making, so everything on it is found
   * if nothing has changed.
   */
  isUnpaid?: true;
  /**
   * Flight and guest index of each place, in the expected order: `back 1` is the second guest on
   * the flight back.
   */
  found: string[];
}

/** A flight out and one back. For each, a word such as "CB1,-" lists what two guests have, and "CB1,-/-,-" what they have on two parts. */
function tripWith(chosen: string, [out, back] = ['out', 'back'], bundleCode?: BundleCode) {
  // A digit and a letter from A to F at the end make a seat, as in `3A`; a capital at the start
  // makes a service, as in `CB1`. A dash is neither and leaves the guest with nothing.
  const guestsWith = (part: string) =>
    part.split(',').map((code) => ({
      bundleCode,
      seats: /\d[A-F]$/.test(code) ? [{ unitKey: '', unitDesignator: code }] : [],
      ssrs: /^[A-Z]/.test(code) ? [{ ssrCode: code, ssrKey: code }] : [],
    }));
  const journeys = chosen.split(' ').map((flight, i) => {
    const journeyKey = i ? back : out;
    // The first part has no number and the second gets 1, so the parts of the flight `new` have
    // the keys `flight new` and `flight new1`.
    const segments = flight
      .split('/')
      .map((part, j) => aSegment({ segmentKey: `flight ${journeyKey}${j || ''}`, passengerSegment: aboard(...guestsWith(part)) }));
    return aJourney({ journeyKey, segments });
  });
  return aBooking({ guests: [{}, {}], journeys });
}

// Places where something was chosen come before those where it was given up. From `1A,2A -,-` to
// `1A,- -,2A` the second guest loses a seat on the way out and gains one on the way back, so `back
// 1` precedes `out 1` despite the order of travel.
it.each<Case>([
  { what: 'every seat of a new booking', kind: 'seats', now: '-,- 3A,3B', found: ['back 0', 'back 1'] },
  {
    what: 'the bags of a new booking that do not come with the bundle',
    kind: 'bags',
    now: 'CB1,COB CB1,CB3',
    bundleCode: BundleCode.QIREST,
    found: ['back 1'],
  },
  { what: 'the chosen seat before the one given up', kind: 'seats', before: '1A,2A -,-', now: '1A,- -,2A', found: ['back 1', 'out 1'] },
  { what: 'the bag given up if nothing was chosen', kind: 'bags', before: 'CB1,- CB1,-', now: 'CB1,- -,-', found: ['back 0'] },
  { what: 'the bag that was added last', kind: 'bags', before: 'COB,- -,-', now: 'COB,- -,CB1', found: ['back 1'] },
  { what: 'the pet, but no bag', kind: 'extras', before: '-,- -,-', now: 'CB1,- PETC,-', found: ['back 0'] },
  {
    what: 'no seat that has moved along to another flight',
    kind: 'seats',
    before: '1A,2A 1A,2A',
    now: '1A,2A 1A,3A',
    keys: ['new', 'newer'],
    found: ['newer 1'],
  },
  {
    what: 'no bag that has moved along to a flight with a stop',
    kind: 'bags',
    before: 'CB1,- -,-',
    now: 'CB1,-/CB1,- CB1,-/CB1,-',
    keys: ['new', 'newer'],
    found: ['newer 0'],
  },
  {
    what: 'no bag that has moved along to a flight without a stop',
    kind: 'bags',
    before: 'CB1,-/CB1,- -,-/-,-',
    now: 'CB1,- -,CB1',
    keys: ['new', 'newer'],
    found: ['newer 1'],
  },
  {
    what: 'the seat on the second part of a new flight',
    kind: 'seats',
    before: '1A,- -,-',
    now: '1A,-/2A,- -,-',
    keys: ['new', 'back'],
    found: ['new1 0'],
  },
  { what: 'nothing on an unchanged trip', kind: 'seats', before: '1A,- -,-', now: '1A,- -,-', found: [] },
  { what: 'the change of an unpaid trip', kind: 'bags', before: 'CB1,- -,-', now: 'CB1,- -,CB1', isUnpaid: true, found: ['back 1'] },
  { what: 'everything on an unpaid trip', kind: 'bags', before: '-,- -,CB1', now: '-,- -,CB1', isUnpaid: true, found: ['back 1'] },
])('finds $what', ({ kind, before, now, keys, bundleCode, isUnpaid, found }) => {
  // Built with the default keys. Cases with `keys` thus put the present trip on other flights than
  // the committed one.
  const committed = before === undefined ? null : tripWith(before);
  const places = changedPlaces(kind, tripWith(now, keys, bundleCode), committed, !committed || !!isUnpaid);
  expect(places).toEqual(
    found.map((place) => {
      // For `new1 0` the segment key keeps the digit, while the journey key drops it, since both
      // parts belong to the journey `new`.
      const [flight, guest] = place.split(' ');
      return { journeyKey: flight!.replace(/\d$/, ''), segmentKey: `flight ${flight}`, passengerKey: `guest ${guest}` };
    }),
  );
});
