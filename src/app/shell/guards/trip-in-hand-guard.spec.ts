import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { tripInHandGuard } from './trip-in-hand-guard';

const seats = '/tabs/booking/seats';
const bags = '/tabs/my-trips/trip/modify/bags';

function start() {
  const page = (path: string) => ({ path: path.slice(1), children: [] });
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      provideRouter([
        ...[seats, bags].map((path) => ({ ...page(path), canActivate: [tripInHandGuard] })),
        page('/tabs/booking'),
        page('/tabs/my-trips'),
        { path: 'tabs/my-trips/trip/:recordLocator/:journeyKey', children: [] },
      ]),
    ],
  });
  const router = TestBed.inject(Router);
  return async (url: string) => {
    await router.navigateByUrl(url);
    return router.url;
  };
}

it.each([
  [seats, '/tabs/booking'],
  [bags, '/tabs/my-trips'],
  [`${bags}?recordLocator=ABC123&lastName=O'Hara&journeyKey=Q3~1`, "/tabs/my-trips/trip/ABC123/Q3~1?lastName=O'Hara"],
])('redirects from %s to %s without a current trip', async (url, end) => expect(await start()(url)).toBe(end));

it('lets travellers in who have a current trip, or had one before the reload', async () => {
  const open = start();
  TestBed.inject(SessionService).hasBookingInState = true;
  expect(await open(seats)).toBe(seats);
  TestBed.inject(SessionService).hasBookingInState = false;
  TestBed.inject(StoreService).bookingSubject.next(aBooking());
  expect(await open(bags)).toBe(bags);
});
