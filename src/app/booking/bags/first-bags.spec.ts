import { aBooking, aboard, aJourney, aSegment } from '../../../testing/bookings';
import { Flows } from '../../core/model/booking/booking-codes';
import { getBagsToShow } from './bag-offers';
import type { LoadedBags } from './bags-service';
import { firstBagsOf } from './first-bags';

/** A flight out and one back. For each, a word such as "CB1,-" lists the bags of two guests. */
function tripWith(bags: string, keys: readonly string[] = ['out', 'back']) {
  const journeys = bags.split(' ').map((journey, i) => {
    const each = journey.split(',').map((ssrCode) => (ssrCode === '-' ? {} : { ssrs: [{ ssrCode, ssrKey: ssrCode }] }));
    return aJourney({ journeyKey: keys[i], segments: [aSegment({ passengerSegment: aboard(...each) })] });
  });
  return aBooking({ guests: [{}, {}], journeys });
}

it.each([
  { what: 'the first guest of a new booking', flow: Flows.NewBooking, now: '-,- -,-', first: [] },
  { what: 'the only bag of a new booking', flow: Flows.NewBooking, now: '-,- -,CB1', first: ['back', 1] },
  { what: 'the journey that is edited', flow: Flows.QuickEdit, now: '-,CB1 -,-', journeyKey: 'back', first: ['back'] },
  // The trip's page has led the first guest here, who then added a bag for the second.
  { what: 'the guest who got a bag', before: 'CB1,- -,-', now: 'CB1,CB1 -,-', passengerKey: 'guest 0', first: ['out', 1] },
  { what: 'the guest who lost one', before: 'CB1,CB1 -,-', now: 'CB1,- -,-', first: ['out', 1] },
  {
    what: 'the guest in the address',
    before: 'CB1,- -,-',
    now: 'CB1,- -,-',
    passengerKey: 'guest 1',
    journeyKey: 'out',
    first: ['out', 1],
  },
  {
    what: 'the bag that was added to a new flight',
    flow: Flows.AdjustJourney,
    before: 'CB1,- CB1,-',
    now: 'CB1,- CB1,COB',
    keys: ['new', 'newer'],
    first: ['newer', 1],
  },
])('begins with $what', ({ flow = Flows.ModifyBooking, before, now, keys, journeyKey, passengerKey, first: [journey, guest] }) => {
  const stateBooking = tripWith(now, keys);
  const committedBooking = before ? tripWith(before) : stateBooking;
  const journeyPaxBags = getBagsToShow({
    stateBooking,
    committedBooking,
    offers: { journeySsrs: [], segmentSsrs: [] },
    factors: {},
    journeyKeys: stateBooking.journeys.map((each) => each.journeyKey),
    canRemove: () => true,
    isTravelPro: false,
  });
  const loaded = { flow, stateBooking, committedBooking, journeyPaxBags } as LoadedBags;
  const found = firstBagsOf(loaded, journeyKey, passengerKey);
  expect([found.journeyKey, found.passengerKey]).toEqual([journey, guest === undefined ? undefined : `guest ${guest}`]);
});
