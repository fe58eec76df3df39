import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { findHotels } from '../../../testing/hotels';
import { nameGuests } from '../../../testing/name-guests';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import type { HotelPriceCheckModalData } from '../../travel-commerce/hotels/stay/price-check-modal';
import { DialogService } from '../../ui/modal/dialog-service';
import { HotelPriceCheck } from './hotel-price-check';

type Answer = 'confirmPriceChange' | 'cancelPriceChange' | 'cancelAndContinue' | 'backdrop';

/** A new trip with a room in this hotel. The traveller gives `answer` when asked. */
async function start(hotelName: string, answer?: Answer) {
  const airline = new TestAirline();
  const closed = new Subject<void>();
  const open = vi.fn((_: unknown, { data }: { data: HotelPriceCheckModalData }) => {
    queueMicrotask(() => (answer && answer !== 'backdrop' ? data[answer]() : closed.next()));
    return { closed, close: () => undefined };
  });
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags({ [FeatureFlag.HotelsMain]: true }).provider,
      { provide: PlatformService, useValue: { isMobile: () => true } },
      { provide: GoogleAnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
      { provide: DialogService, useValue: { open, closeAll: () => closed.next() } },
    ],
  });
  await signIn(airline);
  await sellTrip();
  await nameGuests();
  const hotels = TestBed.inject(ExpediaService);
  const hotel = (await findHotels())(hotelName);
  hotels.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  const price = () => hotels.selectedHotel()?.selectedRoom?.totalInclusivePrice ?? 0;
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const check = () => firstValueFrom(TestBed.inject(HotelPriceCheck).check());
  return { airline, hotels, price, before: price(), open, navigate, check };
}

it.each([
  ['The Juniper', 1],
  ['The Early Bird', 0.9],
])('keeps a room that costs no more, without a question (%s)', async (name, times) => {
  const { hotels, price, before, open, check } = await start(name);
  expect(await check()).toBe(true);
  expect(open).not.toHaveBeenCalled();
  expect(price()).toBeCloseTo(before * times, 1);
  expect(hotels.bookingLink()).toBeTruthy();
});

it.each<[string, Answer, boolean, number, string?]>([
  ['The Rising Tide', 'confirmPriceChange', true, 1.1],
  ['The Rising Tide', 'cancelAndContinue', true, 0],
  ['The Rising Tide', 'cancelPriceChange', false, 0, '/tabs/booking/hotels?flow=quickEdit'],
  ['The Rising Tide', 'backdrop', false, 1],
  ['Last Key Lodge', 'cancelAndContinue', true, 0],
])('asks what to do about %s, and follows "%s"', async (name, answer, goesOn, times, leadsTo) => {
  const { hotels, price, before, open, navigate, check } = await start(name, answer);
  expect(await check()).toBe(goesOn);
  const [, { data }] = open.mock.calls[0]!;
  expect(data).toMatchObject({ hotel_name: name, checkout: true, sold_out: name === 'Last Key Lodge' });
  expect(price()).toBeCloseTo(before * times, 1);
  expect(!!hotels.bookingLink()).toBe(times > 1);
  expect(navigate.mock.calls.map(([url]) => String(url))).toEqual(leadsTo ? [leadsTo] : []);
});
