import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import type { BookedSsr } from '../../../core/model/booking/booking';
import { getPassengerJourneySeats } from './guest-seats';

const requests = (...codes: string[]) => codes.map((ssrCode): BookedSsr => ({ ssrCode, ssrKey: ssrCode }));

it.each<[string, string, string[], string | null, string, [string | undefined, string | undefined]]>([
  ['was bought with its service', 'EZU', ['PECO'], null, '223', ['premium-economy', undefined]],
  ['comes with Qirer but wasn’t found on the seat map yet', 'BZUG', ['PECO'], null, '223', [undefined, undefined]],
  ['is a standard one in spite of Qirer', 'BZUG', ['PECO'], '', '223', ['economy', 'Extra Legroom']],
  ['is the one that Qirer includes', 'BZU', ['PECO'], 'PREMIUM', '223', ['premium-economy', undefined]],
  ['is better than the one that Qirer includes', 'BZU', ['PECO', 'FRST'], 'BUSINESS', '223', ['business-class', undefined]],
  ['has only more legroom in spite of Qirest', 'AZU', ['FRST'], 'PREMIUM', '223', ['premium-economy', 'Tavro Velmar']],
  ['is a standard one on a small aircraft', 'AZU', ['FRST'], '', 'E90', ['economy', undefined]],
  ['is a standard one because of a pet', 'AZU', ['FRST', 'PETC'], '', '223', ['economy', undefined]],
])('knows the class of a seat that %s', (_, bundleCode, codes, property, equipmentType, expected) => {
  const seat = { unitKey: 'seat', unitDesignator: '5D', departureStation: 'DEN', arrivalStation: 'TPA' };
  const legs = [aLeg({ legInfo: { equipmentType } })];
  const ssrs = requests(...codes);
  const segments = [aSegment({ legs, passengerSegment: aboard({ bundleCode, ssrs, seats: [seat] }) })];
  const onMap = property === null ? {} : { seat: { propertyList: [{ key: property, value: 'TRUE' }] } };
  const [found] = getPassengerJourneySeats(aBooking({ journeys: [aJourney({ segments })] }), 'guest 0', 'journey', onMap);
  expect([found!.seatDescription, found!.betterSeat]).toEqual(expected);
});

it('gives a seat the same class on both parts of a flight with a stop, because its service is sold for the whole flight', () => {
  const legs = [aLeg({ designator: { destination: 'ATL' } }), aLeg({ designator: { origin: 'ATL' } })];
  const seats = legs.map(({ designator: { origin, destination } }) => ({
    unitKey: `${origin}5D`,
    unitDesignator: '5D',
    departureStation: origin,
    arrivalStation: destination,
  }));
  const segments = [aSegment({ legs, passengerSegment: aboard({ ssrs: requests('PECO'), seats }) })];
  const found = getPassengerJourneySeats(aBooking({ journeys: [aJourney({ segments })] }), 'guest 0', 'journey');
  expect(found.map(({ seatDescription }) => seatDescription)).toEqual(['premium-economy', 'premium-economy']);
});
