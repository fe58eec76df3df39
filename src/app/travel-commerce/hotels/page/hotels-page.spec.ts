import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { findHotels } from '../../../../testing/hotels';
import { nameGuests } from '../../../../testing/name-guests';
import { recordEvents } from '../../../../testing/recorded-events';
import { sellTrip } from '../../../../testing/sell-trip';
import { shownText } from '../../../../testing/shown-text';
import { signIn } from '../../../../testing/sign-in';
import { TestFlags } from '../../../../testing/test-flags';
import { BookingCommitService } from '../../../core/booking/booking-commit-service';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { StoreService } from '../../../core/state/store-service';
import { PrimaryResourcesService } from '../../../core/stations/primary-resources-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { PlatformService } from '../../../platform/device/platform-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ExpediaService } from '../expedia-service';
import { HotelsPage } from './hotels-page';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class OtherPage {}

const [HOTELS, EXTRAS, PAYMENT] = ['/tabs/booking/hotels', '/tabs/booking/extras', '/tabs/booking/payment'] as const;

/** A member with a flight to Las Vegas. */
async function start(areHotelsSold = true) {
  const airline = new TestAirline();
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 5000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  const events = recordEvents();
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      events.provider,
      new TestFlags({ [FeatureFlag.HotelsMain]: areHotelsSold }).provider,
      provideIonicAngular({ mode: 'ios', useSetInputAPI: true, animated: false }),
      provideRouter([
        { path: HOTELS.slice(1), component: HotelsPage },
        { path: '**', component: OtherPage },
      ]),
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell } },
      { provide: PlatformService, useValue: { isMobile: () => true, isCompactLayout: () => true } },
    ],
  });
  await signIn(airline);
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  await sellTrip();
  await nameGuests();
  const harness = await RouterTestingHarness.create();
  const [router, store, expedia] = [TestBed.inject(Router), TestBed.inject(StoreService), TestBed.inject(ExpediaService)];
  const enter = () => harness.routeNativeElement!.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  const open = async (url: string = HOTELS) => {
    await harness.navigateByUrl(url);
    enter();
  };
  const text = () => shownText(harness.routeNativeElement!);
  const press = (name: string) =>
    [...harness.routeNativeElement!.querySelectorAll('button')].find((button) => shownText(button) === name)!.click();
  return { airline, events, told, router, store, expedia, open, enter, text, press };
}

it.each([
  ['hotels are not sold', false, HOTELS, false, EXTRAS],
  ['hotels are not sold, and the traveller came from the payment', false, `${HOTELS}?flow=quickEdit`, false, PAYMENT],
  ['the trip is already booked', true, HOTELS, true, EXTRAS],
])('moves on at once when %s', async (_, areHotelsSold, url, isBooked, next) => {
  const { open, router, airline, store } = await start(areHotelsSold);
  if (isBooked) {
    const amount = store.snapshot().booking!.breakdown!.balanceDue;
    const card = { paymentMethodCode: 'VI', amount, currencyCode: 'USD', installments: 1, paymentFields: { ACCTNO: '4111111111111111' } };
    await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([card]));
  }
  await open(url);
  await vi.waitFor(() => expect(router.url).toBe(next));
  expect(await airline.calls('availability')).toEqual([]);
});

it('keeps a room whose price hasn’t changed, and reports it once', async () => {
  const { open, press, router, expedia, events, text } = await start();
  const hotel = (await findHotels())('The Juniper');
  expedia.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  const visit = async () => {
    await open();
    await vi.waitFor(() => expect(text()).toContain('Your Reservation The Juniper'));
    press('Continue to Extras');
    await vi.waitFor(() => expect(router.url).toBe(EXTRAS));
  };
  await visit();
  await visit();
  expect(expedia.bookingLink()).toBeTruthy();
  const added = events.ecommerce().filter(({ event }) => event === 'add_to_cart');
  expect(added.map(({ items }) => items.length)).toEqual([1]);
});

it('stays on the page and shows an error when the price can’t be checked', async () => {
  const { open, press, router, expedia, airline, told, text } = await start();
  const hotel = (await findHotels())('The Juniper');
  expedia.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  await open();
  await vi.waitFor(() => expect(text()).toContain('Your Reservation'));
  await airline.trouble({ operation: 'price_check', status: 503 });
  press('Continue to Extras');
  await vi.waitFor(() => expect(told).toEqual(["We couldn't check the price of your room. Please try again."]));
  expect(router.url).toBe(HOTELS);
});

it('says that another room would replace the reserved one', async () => {
  const { open, expedia, text } = await start();
  const hotel = (await findHotels())('The Juniper');
  expedia.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  await open();
  await vi.waitFor(() => expect(text()).toContain('Last Key Lodge'));
  const cards = [...document.querySelectorAll<HTMLElement>('shared-hotels-availability-card')];
  cards
    .find((card) => shownText(card).includes('Last Key Lodge'))!
    .querySelector('button')!
    .click();
  await vi.waitFor(() => expect(shownText(document.body)).toContain('A new one replaces your room at The Juniper.'));
  TestBed.inject(DialogService).closeAll();
});

it('starts afresh when it is shown again for another trip', async () => {
  const { open, enter, text, expedia } = await start();
  await open();
  await vi.waitFor(() => expect(text()).toMatch(/Las Vegas.* The Juniper/));
  const hotel = (await findHotels())('The Juniper');
  expedia.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  await sellTrip({ destination: 'BOS' });
  enter();
  await vi.waitFor(() => expect(text()).toMatch(/Boston.* The Juniper/));
  expect(text()).not.toMatch(/Las Vegas|Your Reservation/);
});
