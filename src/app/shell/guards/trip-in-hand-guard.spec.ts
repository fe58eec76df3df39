/*
 * Drives the guard through a real router with blank pages and a fake airline. Each test calls
 * start, puts a trip into the session or the store if it needs one, and then opens an address.
 * What counts is where the router ends up, and in several tests also which trip is in hand
 * afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { signIn } from '../../../testing/sign-in';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { PendingCommit } from '../../core/booking/pending-commit';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { tripInHandGuard } from './trip-in-hand-guard';

const seats = '/tabs/booking/seats';
const bags = '/tabs/my-trips/trip/modify/bags';

/**
 * Stands outside the tests so that they can inspect it, which is why start has to clear its
 * earlier calls.
 */
const showNotification = vi.fn<NotificationService['showNotification']>(() => Promise.resolve({ toastId: 1 }));

function start(airline = new TestAirline()) {
  showNotification.mockClear();
  // Route paths in Angular must not begin with a slash, so it is cut off. The empty children make
  // a route valid without a component.
  const page = (path: string) => ({ path: path.slice(1), children: [] });
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: NotificationService, useValue: { showNotification } },
      provideRouter([
        ...[seats, bags].map((path) => ({ ...page(path), canActivate: [tripInHandGuard] })),
        page('/tabs/booking'),
        page('/tabs/my-trips'),
        { path: 'tabs/my-trips/trip/:recordLocator', children: [] },
        { path: 'tabs/my-trips/trip/:recordLocator/:journeyKey', children: [] },
      ]),
    ],
  });
  const router = TestBed.inject(Router);
  // Returns the address at which the router ended up. After a redirect that is the new one, and
  // after a refusal the old one.
  return async (url: string) => {
    await router.navigateByUrl(url);
    return router.url;
  };
}

// In the third case the way out keeps the code of the trip but not the journey key.
it.each([
  [seats, '/tabs/booking'],
  [bags, '/tabs/my-trips'],
  [`${bags}?recordLocator=ABC123&journeyKey=Q3~1`, '/tabs/my-trips/trip/ABC123'],
])('redirects from %s to %s without a current trip', async (url, end) => expect(await start()(url)).toBe(end));

it('lets travellers in who have a current trip, or had one before the reload', async () => {
  const open = start();
  TestBed.inject(SessionService).hasBookingInState = true;
  expect(await open(seats)).toBe(seats);
  // With the flag off again, the guard would redirect unless the booking in the store lets it skip
  // the session check.
  TestBed.inject(SessionService).hasBookingInState = false;
  TestBed.inject(StoreService).bookingSubject.next(aBooking());
  expect(await open(bags)).toBe(bags);
});

// The test itself reads ABROAD once, so a count of 1 means that the guard read nothing, and 2 that
// it fetched FAMILY. The lower-case "abroad" must count as the same trip.
it.each([
  ['keeps the trip in hand if the address names no other', `${bags}?recordLocator=abroad`, 1, 'ABROAD'],
  ['loads the trip that the address names', `${bags}?recordLocator=FAMILY`, 2, 'FAMILY'],
])('%s', async (_, url, reads, inHand) => {
  const airline = new TestAirline();
  const open = start(airline);
  await signIn(airline, 'hana@tavro.example');
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'ABROAD', lastName: 'Sato' }));
  expect(await open(url)).toBe(url);
  expect(TestBed.inject(StoreService).snapshot().booking?.recordLocator).toBe(inHand);
  expect(await airline.calls('bookingRetrieve')).toHaveLength(reads);
});

it.each([
  ['keeps the trip in hand while its commit has no outcome', 0, 'ABROAD'],
  ['loads the named trip once the airline has forgotten the last commit', 3_600_000, 'FAMILY'],
])('%s', async (_, age, inHand) => {
  const airline = new TestAirline();
  const open = start(airline);
  await signIn(airline, 'hana@tavro.example');
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'ABROAD', lastName: 'Sato' }));
  // The last part of the key is the time of sending in milliseconds. An age of 0 makes the guard
  // return before it reads FAMILY, while 3,600,000, an hour, lets it go on.
  TestBed.inject(PendingCommit).keep(`commit:0:${Date.now() - age}`, {}, { kind: 'payment' });
  await open(`${bags}?recordLocator=FAMILY`);
  expect(TestBed.inject(StoreService).snapshot().booking?.recordLocator).toBe(inHand);
});

it.each([
  ['Stay and Continue', undefined, seats],
  ['Exit and Discard', 'FAMILY', `${bags}?recordLocator=FAMILY&lastName=Sato`],
])('asks before a booked trip replaces one that isn’t paid yet: "%s"', async (answer, inHand, end) => {
  const airline = new TestAirline();
  const open = start(airline);
  await signIn(airline, 'hana@tavro.example');
  TestBed.inject(StoreService).bookingSubject.next(aBooking());
  // The guard doesn't ask during the first navigation of the app, so this one has to finish before
  // the question can appear.
  await open(seats);
  // Isn't awaited yet, because the navigation stays pending until the question is answered.
  const opened = open(`${bags}?recordLocator=FAMILY&lastName=Sato`);
  const button = () => [...document.querySelectorAll('shared-leaving-page-modal button')].find((each) => each.textContent.includes(answer));
  // Until the button is rendered, the click throws on undefined, and waitFor tries again for up to
  // four seconds.
  await vi.waitFor(() => (button() as HTMLElement).click(), 4000);
  expect(await opened).toBe(end);
  expect(TestBed.inject(StoreService).snapshot().booking?.recordLocator).toBe(inHand);
});

it('never shows another trip if the named one can’t be found', async () => {
  const airline = new TestAirline();
  const open = start(airline);
  await signIn(airline, 'hana@tavro.example');
  TestBed.inject(StoreService).bookingSubject.next(aBooking({ recordLocator: 'ABROAD' }));
  // ABROAD is in hand, yet a failed read must lead to the page of NOSUCH with one message, not
  // open the bags of ABROAD.
  expect(await open(`${bags}?recordLocator=NOSUCH`)).toBe('/tabs/my-trips/trip/NOSUCH');
  expect(showNotification).toHaveBeenCalledOnce();
});
