import { aboard, aBooking, aJourney, aSegment } from '../../../../../testing/bookings';
import type { Passenger, Payment } from '../../../../core/model/booking/booking';
import { BundleCode } from '../../../../core/model/booking/bundles';
import { HOTEL_SUPPORT_PHONE } from '../../../../travel-commerce/hotels/support-phones';
import { removalQuestion, returnedPrice } from './removal-question';

const person = (first: string, dateOfBirth: string): Partial<Passenger> => ({ name: { first, last: 'Kline' }, info: { dateOfBirth } });
const [maya, noah] = [person('Maya', '1990-06-21'), person('Noah', '1988-03-14')];
const theCar = "The rental car stays booked in Maya Kline's name. You can cancel it in My Trips.";
const theRoom = `The hotel room stays booked in Maya Kline's name. To change or cancel it, call ${HOTEL_SUPPORT_PHONE}.`;

it.each<[what: string, guests: Partial<Passenger>[], expected: string[]]>([
  ['the car and the room of the guest who leaves', [maya, noah], [theCar, theRoom]],
  ['neither if they are another guest’s', [noah, maya], []],
  ['the car of a guest whose name has been corrected since', [person('Maja', '1990-06-21'), noah], [theCar]],
  [
    'the lap infant, who goes along',
    [{ ...noah, infant: { name: { first: 'Lily', last: 'Kline' } } }, maya],
    ['This also removes the lap infant Lily Kline.'],
  ],
])('names %s', (_, guests, expected) => {
  const { name, info } = maya;
  const trip = {
    booking: aBooking({ guests: guests.map((guest) => ({ ...guest, customerNumber: '3001' })) }),
    activeCarOnBooking: { order: { participants: [{ value: { name, dateOfBirth: info?.dateOfBirth } }] } },
    hotelBooking: { itinerary: { rooms: [{ given_name: 'Maya', family_name: 'Kline' }] } },
  };
  const [, ...others] = paragraphsOf(removalQuestion(trip, trip.booking.passengers[0]!.value, ''));
  expect(others).toEqual(expected);
});

it('names the pet and the bundle upgrade of the guest who leaves, but not another guest’s', () => {
  const passengerSegment = aboard({ ssrs: [{ ssrCode: 'PETC', ssrKey: 'pet' }], bundleCode: BundleCode.QIRER_UPGRADE }, {});
  const journey = aJourney({ segments: [aSegment({ passengerSegment })] });
  const booking = aBooking({ guests: [maya, noah], journeys: [journey] });
  const asked = booking.passengers.map(({ value }) =>
    paragraphsOf(removalQuestion({ booking, activeCarOnBooking: null, hotelBooking: null }, value, '')).slice(1),
  );
  expect(asked).toEqual([
    ['This also removes the pet in the cabin.', "The bundle upgrade to Qirer on the flight to TPA doesn't come back."],
    [],
  ]);
});

it.each<[who: string, trip: string, others: string[], reason: string | undefined]>([
  ['a 16-year-old', 'abroad', ['2008-03-01'], 'guests under 18 may fly without an adult only on non-stop U.S. domestic flights.'],
  ['a 16-year-old', 'with a stop', ['2008-03-01'], 'guests under 18 may fly without an adult only on non-stop U.S. domestic flights.'],
  ['a 16-year-old', 'non-stop within the country', ['2008-03-01'], undefined],
  ['a 15-year-old and a child', 'non-stop within the country', ['2009-03-01', '2017-03-01'], 'children under 13 need a companion over 17.'],
  ['a grown-up and a child', 'abroad', ['1988-03-14', '2017-03-01'], undefined],
  ['a guest of unknown age', 'abroad', [''], undefined],
])('says whether %s may still fly %s without the guest who leaves', (_, trip, others, reason) => {
  const guests = others.map((born, i) => ({ ...person(['Theo', 'Zoe'][i]!, born), passengerTypeCode: born > '2012' ? 'CHD' : 'ADT' }));
  const journey = aJourney({ segments: [aSegment({ international: trip === 'abroad' })], stops: trip === 'with a stop' ? 1 : 0 });
  const booking = aBooking({ guests: [maya, ...guests], journeys: [journey] });
  const asked = removalQuestion({ booking, activeCarOnBooking: null, hotelBooking: null }, booking.passengers[0]!.value, '');
  const who = others.length > 1 ? 'Theo Kline and Zoe Kline' : 'Theo Kline';
  expect(paragraphsOf(asked).slice(1)).toEqual(reason ? [`Without Maya Kline, ${who} may no longer fly as booked: ${reason}`] : []);
});

it.each<[string, payments: Payment[], notPaidYet: number]>([
  ['$90.00', [{ code: 'VI', amounts: { amount: 90 } }], 0],
  ['6,000 TavroPoints + $30.00', [{ code: 'LY', amounts: { amount: 60 } }], 0],
  ['$20.50', [], 69.5],
  ['', [], 90],
])('promises "%s" for a guest whose price is $90', (expected, payments, notPaidYet) => {
  const removed = { baseFareAmount: 50, baseFarePointAmount: 0, taxesAndFeesAmount: 10, addOns: 30, notPaidYet, serviceCharges: [] };
  expect(returnedPrice(aBooking({ payments }), removed)).toBe(expected);
});

const paragraphsOf = (html: string) => html.replace(/<.?span[^>]*>/g, '').split('<br><br>');
