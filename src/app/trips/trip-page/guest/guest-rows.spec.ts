import { aboard, aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import type { BookedSsr } from '../../../core/model/booking/booking';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import { guestBundleText } from './guest-bundle-text';
import { getPassengerJourneySeats } from './guest-seats';
import { getPassengerJourneyBags, joinEqualBags, listBags, listSeats } from './seats-and-bags';
import { buildBagsSection, buildSeatsSection, buildSsrGroupSection } from './ssr-sections';

type Ways = [origin: string, destination: string, codes: string[], seat?: string][];

/** A guest's bookings on each segment of a journey. A number before a code is its quantity. */
function has(ways: Ways) {
  const segments = ways.map(([origin, destination, codes, unitDesignator]) => {
    const ssrs = codes.map((code): BookedSsr => {
      const [, count, ssrCode = ''] = /^(\d*)(.+)$/.exec(code)!;
      return { ssrCode, ssrKey: code, count: Number(count || 1), market: { origin, destination } };
    });
    const seat = { unitKey: '', unitDesignator: unitDesignator!, departureStation: origin, arrivalStation: destination };
    return aSegment({
      passengerSegment: aboard({ ssrs, seats: unitDesignator ? [seat] : [] }, { ssrs: [{ ssrCode: 'CB1', ssrKey: '' }] }),
    });
  });
  const booking = aBooking({ journeys: [aJourney({ segments })] });
  const ssrs = getSsrs(booking, { passengerKeys: ['guest 0'] });
  return {
    ssrs,
    seatNumbers: listSeats(booking, 'guest 0', 'journey'),
    bags: getPassengerJourneyBags(booking, 'guest 0', 'journey'),
    seats: getPassengerJourneySeats(booking, 'guest 0', 'journey'),
  };
}

it.each<[string[], string, string]>([
  [['COB'], 'Bag Edit', '1 carry-on, no checked bags'],
  [['CB1', 'CB2'], 'Bag Edit', 'No carry-on, 2 checked bags'],
  [['2COB', 'CB1'], 'Bag Edit', '2 carry-on, 1 checked bag'],
  [['0COB', 'PETC'], 'Bag Add', ''],
])('describes the bags %s', (codes, title, text) => {
  const { bags } = has([['DEN', 'MIA', codes]]);
  const { label, actionLabel } = buildBagsSection(bags);
  expect(`${label} ${actionLabel}`).toBe(title);
  expect(bags.map((each) => `${each.carryonBagDescription}, ${each.checkedBagDescription}`).join()).toBe(text);
});

it('lists only segments with bags, and finds each seat’s class on its own segment', () => {
  const { bags, seats } = has([
    ['DEN', 'ORD', ['FRST'], '1A'],
    ['ORD', 'MIA', ['PECO', 'COB'], '4C'],
    ['MIA', 'NAS', [], '20F'],
  ]);
  expect(bags).toMatchObject([{ departureStation: 'ORD', arrivalStation: 'MIA' }]);
  expect(seats.map(({ unitDesignator, seatDescription }) => [unitDesignator, seatDescription])).toEqual([
    ['1A', 'business-class'],
    ['4C', 'premium-economy'],
    ['20F', 'economy'],
  ]);
  expect(buildSeatsSection(seats)).toMatchObject({ label: 'Seats', actionLabel: 'Edit' });
  expect(buildSeatsSection([])).toMatchObject({ label: 'Seat', actionLabel: 'Add' });
});

it('joins flights with the same bags, unless another flight is between them', () => {
  const { bags } = has([
    ['DEN', 'ORD', ['COB']],
    ['ORD', 'MIA', ['COB']],
    ['MIA', 'NAS', ['COB', 'CB1']],
    ['NAS', 'MIA', []],
    ['MIA', 'DEN', ['COB', 'CB1']],
  ]);
  expect(joinEqualBags(bags)).toMatchObject([
    { stations: ['DEN', 'ORD', 'MIA'], text: '1 carry-on, no checked bags' },
    { stations: ['MIA', 'NAS'], text: '1 carry-on, 1 checked bag' },
    { stations: ['MIA', 'DEN'], text: '1 carry-on, 1 checked bag' },
  ]);
});

it.each<[Ways, string, string]>([
  [[['DEN', 'MIA', ['COB'], '5F']], '5F', '1 carry-on'],
  [
    [
      ['DEN', 'ORD', ['COB'], '5F'],
      ['ORD', 'MIA', ['COB']],
    ],
    '5F, no seat',
    '1 carry-on',
  ],
  [
    [
      ['DEN', 'ORD', ['COB', '2CB1'], '5F'],
      ['ORD', 'MIA', ['COB'], '6A'],
    ],
    '5F, 6A',
    'DEN to ORD: 1 carry-on, 2 checked bags · ORD to MIA: 1 carry-on',
  ],
  [
    [
      ['DEN', 'ORD', []],
      ['ORD', 'MIA', ['CB1']],
    ],
    '',
    'ORD to MIA: 1 checked bag',
  ],
])('says in a line what a guest has on %j', (ways, seatsInLine, bagsInLine) => {
  const { bags, seatNumbers } = has(ways);
  expect([seatNumbers, listBags(bags, ways.length)]).toEqual([seatsInLine, bagsInLine]);
});

it('lists each need once, without services that belong to other rows', () => {
  const { ssrs } = has([
    ['DEN', 'ORD', ['WCHR', 'DEAF', 'TQBY', 'SVAN', 'PETC']],
    ['ORD', 'MIA', ['WCHR', 'WCBD', 'DEAF']],
  ]);
  expect(buildSsrGroupSection('specialAssistance', ssrs)).toMatchObject({
    details: 'Wheelchair Needs, Hearing Impaired, Service Animal',
    actionLabel: 'Edit',
  });
  expect(buildSsrGroupSection('extras', ssrs)).toMatchObject({ details: 'Tavro By: Board First, Pet in Cabin', actionLabel: 'Edit' });
  expect(buildSsrGroupSection('extras', [])).toMatchObject({ details: '', actionLabel: 'Add' });
});

it.each([
  ['EZ', 'EZU', 'Bundle: Qira'],
  ['BZ', 'BZUG', 'Bundle: Qirer'],
  ['AZ', 'AZU', 'Bundle: Qirest'],
  ['NO', null, 'Fare: No Flex'],
  ['NO', 'NO', 'Fare: Flex'],
  ['EZ', null, 'Fare: Flex'],
  ['EZ', 'GZU', 'Fare: Flex'],
  ['MR', 'EZU', 'NRMR'],
  ['BY', 'EZU', 'TavroCorp'],
  ['FG', null, undefined],
])('names the fare %s with the bundle %s', (productClass, bundleCode, text) => {
  expect(guestBundleText(productClass, bundleCode)).toBe(text);
});
