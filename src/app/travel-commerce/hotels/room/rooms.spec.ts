import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aHotel, aRate } from '../../../../testing/hotels';
import { shownText } from '../../../../testing/shown-text';
import type { HotelRecord } from '../../../core/model/hotels/hotel-record';
import { HotelAccessibilityTab } from './accessibility-tab';
import { HotelImagesCarousel } from './images-carousel';
import { roomsToShow } from './rooms-to-show';

it.each([
  [
    ['300', '120', '250', '90', '400'],
    [90, 120, 250],
  ],
  [
    ['300', '', '250', '90'],
    [90, 250, 300],
  ],
  [
    ['300', '120'],
    [300, 120],
  ],
])('out of rooms for %j, lists those for %j', (prices, shown) => {
  const { rooms } = aHotel({ roomsAvailable: prices.map((inclusive) => ({ rates: [aRate({ inclusive })] })) });
  expect(roomsToShow(rooms).map(({ totalInclusivePrice }) => totalInclusivePrice)).toEqual(shown);
});

const anImage = (url: string) => ({ caption: url, details: [{ url }] });

it.each([
  ['another picture', 'cover', 11],
  ['already the first picture', '0', 10],
  ['without an address', '', 10],
])('shows ten pictures, plus the cover if needed, when the cover is %s', async (_, cover, count) => {
  const images = Array.from({ length: 12 }, (_, i) => anImage(`${i}`));
  const fixture = TestBed.createComponent(HotelImagesCarousel, {
    bindings: [inputBinding('images', () => images), inputBinding('coverImage', () => anImage(cover))],
  });
  await fixture.whenStable();
  const shown = [...(fixture.nativeElement as HTMLElement).querySelectorAll('img')].map(({ alt }) => alt);
  expect([shown.length, shown[0]]).toEqual([count, cover || '0']);
});

const ramp = { name: 'Ramp', categories: ['accessible_wheelchair'] };
const bath = { name: 'Wide bath', categories: ['accessible_bathroom'] };
it.each<[string, HotelRecord, string]>([
  ['of the hotel and its rooms', { amenities: [ramp], roomsAvailable: [{ amenities: [ramp, bath] }] }, 'Common areas Ramp Rooms Wide bath'],
  ['of the hotel alone', { amenities: [ramp], roomsAvailable: [{ amenities: [ramp] }] }, 'Ramp'],
  ['when there are none', {}, ''],
])('lists the accessibility features %s', async (_, record, text) => {
  const hotel = aHotel(record);
  const fixture = TestBed.createComponent(HotelAccessibilityTab, { bindings: [inputBinding('hotel', () => hotel)] });
  await fixture.whenStable();
  expect(
    shownText(fixture.nativeElement as HTMLElement)
      .split('after booking.')[1]!
      .trim(),
  ).toBe(text);
});
