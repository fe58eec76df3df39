import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { signIn } from '../../../testing/sign-in';
import { NavApiService } from '../../core/api/nav-api-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { SegmentStatus } from '../../core/model/booking/booking-codes';
import { LegStatus } from '../../core/model/wire-enums';
import { SessionService } from '../../core/session/session-service';
import { keepLastName } from '../../core/state/last-names';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { canModify, modifyFlowGuard } from './modify-flow-guard';

const MODIFY = '/tabs/my-trips/trip/modify';

const left = aSegment({ legs: [aLeg({ legInfo: { status: LegStatus.Closed } })] });
const waiting = aSegment({ status: SegmentStatus.WaitListConfirmed });

it.each([
  ['seats', 'out', [aSegment()], true],
  ['bags', 'out', [left], false],
  ['bags', 'another', [left], true],
  ['seats', 'out', [waiting], false],
  ['extras', 'out', [waiting], false],
  ['bags', 'out', [waiting], true],
  ['assistance', 'out', [waiting], true],
])('decides whether %s can be changed on journey "%s" (%#)', (page, journeyKey, segments, expected) => {
  const booking = aBooking({ journeys: [aJourney({ journeyKey: 'out', segments })] });
  expect(canModify(booking, journeyKey, `${MODIFY}/${page}?journeyKey=out`)).toBe(expected);
});

async function start(isSignedIn = true) {
  const airline = new TestAirline();
  const told: string[] = [];
  const page = (path: string, canActivate = [] as (typeof modifyFlowGuard)[]) => ({ path: path.slice(1), children: [], canActivate });
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([
        page(`${MODIFY}/seats`, [modifyFlowGuard]),
        page('/tabs/my-trips'),
        page('/tabs/my-trips/trip/:code'),
        page('/tabs/my-trips/trip/:code/:flight'),
      ]),
      { provide: NotificationService, useValue: { showNotification: (text: string) => told.push(text), dismiss: () => undefined } },
    ],
  });
  const store = TestBed.inject(StoreService);
  if (isSignedIn) await signIn(airline, 'hana@tavro.example');
  else {
    store.authenticatedSubject.next(false);
    store.tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  }
  const open = async (query: string) => {
    await TestBed.inject(Router).navigateByUrl(`${MODIFY}/seats?${query}`);
    const { booking } = store.snapshot();
    const { journeyKey } = TestBed.inject(Router).parseUrl(TestBed.inject(Router).url).queryParams;
    const flight = booking?.journeys.findIndex((journey) => journey.journeyKey === journeyKey);
    return { at: TestBed.inject(Router).url.split('?')[0], trip: booking?.recordLocator, flight };
  };
  return { told, open };
}

it('opens the first flight of the trip that the address names, even if another trip is in hand', async () => {
  const { open } = await start();
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'MOVEDX', lastName: 'Sato' }));
  expect(await open('recordLocator=FAMILY')).toEqual({ at: `${MODIFY}/seats`, trip: 'FAMILY', flight: 0 });
});

it('opens a trip that the member booked without a login, which isn’t among their own', async () => {
  const { open } = await start();
  vi.spyOn(TestBed.inject(MyTripsApiService), 'getMyTrips').mockReturnValue(of({ data: { myTrips: { bookings: [] } } }));
  expect(await open('recordLocator=FAMILY')).toEqual({ at: `${MODIFY}/seats`, trip: 'FAMILY', flight: 0 });
});

it('opens a guest’s trip with the last name that the tab knows, and the list of trips without one', async () => {
  const { told, open } = await start(false);
  expect(await open('recordLocator=FAMILY')).toEqual({ at: '/tabs/my-trips', trip: undefined, flight: undefined });
  expect(told).toEqual(['Could not load booking at this time.']);
  keepLastName('FAMILY', 'Sato');
  expect(await open('recordLocator=FAMILY')).toEqual({ at: `${MODIFY}/seats`, trip: 'FAMILY', flight: 0 });
});

it('leads back to the trip if it no longer has the flight in the address', async () => {
  const { told, open } = await start();
  expect(await open('recordLocator=FAMILY&journeyKey=gone')).toMatchObject({ at: '/tabs/my-trips/trip/FAMILY/gone', trip: undefined });
  expect(told).toEqual([TRIP_CHANGED]);
});

it.each([
  ['leads back to the trip from a change that is paid for', false, '/tabs/my-trips/trip/FAMILY'],
  ['leads back into a change that is still in hand after a reload', true, `${MODIFY}/seats`],
])('%s', async (_, isInHand, page) => {
  const { open } = await start();
  const router = TestBed.inject(Router);
  router.setUpLocationChangeListener();
  await open('recordLocator=FAMILY');
  await router.navigateByUrl('/tabs/my-trips');
  TestBed.inject(StoreService).bookingSubject.next(null);
  TestBed.inject(SessionService).hasBookingInState = isInHand;
  TestBed.inject(Location).back();
  await vi.waitFor(() => expect(router.url.split('?')[0]).toBe(page));
});
