/*
 * Checks what hotels and rooms derive from the partner's records: prices, pictures, labels and
 * times. The tests build a room or a hotel from small records and compare its getters with literal
 * values, which also exercises the rate and image functions behind those getters. Each test makes
 * its own records, so their order doesn't matter.
 */
import { aHotel, aRate } from '../../../testing/hotels';
import type { HotelImage, HotelRate } from '../../core/model/hotels/hotel-record';
import { HotelRoom } from './hotel-room';

const aRoom = (...rates: HotelRate[]) => new HotelRoom({ rates }, '2027-05-20', '2027-05-22');

it('offers a room at its cheapest rate, the first of equal ones, and never at one without a price', () => {
  const rates = [
    aRate({}),
    aRate({ inclusive: '240.10' }),
    aRate({ inclusive: '200.10', exclusive: '180.05' }),
    aRate({ inclusive: '200.10' }),
  ];
  // The first rate has no readable price and counts as Infinity, and 240.10 loses to 200.10. The
  // later 200.10 doesn't replace the earlier one, because a tie keeps the best rate so far.
  const room = aRoom(...rates);
  expect(room.rate).toBe(rates[2]);
  // The base rate is the price without taxes per night: 180.05 / 2 = 90.025.
  expect(room.pricing).toEqual({ refundable: 'Non-refundable', baseRate: 90.025, discountedTotal: 0, total: 200.1, propertyFees: 0 });
  expect([room.totalInclusivePrice, room.totalTaxesAndFees, room.propertyFees]).toEqual([200.1, 20.05, undefined]);
});

it('calculates the same total for a room whether or not its nights are listed', () => {
  const rate = aRate({ inclusive: '560' });
  rate.occupancy_pricing!['2']!.nightly = null;
  expect([aRoom(rate).totalInclusivePrice, aRoom(rate).pricing.total]).toEqual([560, 560]);
});

it('charges and promises nothing for a room without a rate', () => {
  // A rate without occupancy pricing is filtered out, so its refundable flag doesn't count either.
  const room = aRoom({ refundable: true });
  expect([room.rate, room.pricing.total, room.priceCheckLink, room.refundTag.text]).toEqual([undefined, 0, '', 'Non-refundable']);
});

it('finds the cheapest room of a hotel, and doesn’t apply a more expensive room’s discount to it', () => {
  const roomsAvailable = [
    { room_name: 'Suite', rates: [aRate({ inclusive: '300', inclusive_strikethrough: '350' })] },
    { room_name: 'Single', rates: [aRate({ inclusive: '120' }, { refundable: true })] },
    { room_name: 'Closet', rates: [aRate({ inclusive: '120' })] },
  ];
  const hotel = aHotel({ roomsAvailable });
  // Single and Closet tie at 120, and Single wins by coming first.
  expect(hotel.lowestCostRoom).toMatchObject({ room: { room_name: 'Single' }, pricing: { total: 120, discountedTotal: 0 } });
  expect(hotel.refundable).toBe(true);
  expect(aHotel().lowestCostRoom).toBeUndefined();
});

it.each([
  ['4', 'Excellent'],
  ['3.9', 'Good'],
  ['3.0', 'Good'],
  ['2.0', 'Fair'],
  [null, 'Poor'],
])('calls a rating of %s %s', (overall, label) => {
  expect(aHotel({ guestRating: { overall } }).guestRatingLabel).toBe(label);
});

it('shows one picture of each kind without repeats, and the same ones on every visit', () => {
  const image = (category: number, url: string, caption = ''): HotelImage => ({ category, caption, details: [{ url }] });
  const images = [
    image(1, 'lobby'),
    image(2, 'front', 'Hotel exterior'),
    image(3, 'lobby'),
    ...Array.from({ length: 12 }, (_, i) => image(10 + i, `room ${i}`)),
  ];
  const { overviewImages: gallery } = aHotel({ images });
  expect(gallery[0]!.details![0]!.url).toBe('front');
  const urls = gallery.map(({ details }) => details![0]!.url);
  expect(new Set(urls).size).toBe(urls.length);
  // The caption makes "front" the main picture, and 10 of the 14 other categories are drawn. That
  // gives 11 pictures, or 10 if categories 1 and 3 are both drawn, because they share the lobby
  // picture.
  expect(urls.length).toBeGreaterThan(9);
  expect(urls.length).toBeLessThan(12);
  expect(aHotel({ images }).overviewImages).toEqual(gallery);
  expect(aHotel().overviewImages).toHaveLength(1);
});

it('shortens full hours', () => {
  const { checkInTimes, checkOutTime } = aHotel({ checkin: { begin_time: '3:00 PM' }, checkout: { time: '11:30 AM' } });
  expect([checkInTimes, checkOutTime]).toEqual([{ begin: '3 PM', end: '' }, '11:30 AM']);
});
