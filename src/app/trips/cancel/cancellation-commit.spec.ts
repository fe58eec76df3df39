import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { pollQuickly } from '../../../testing/commit-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { CancelService } from './cancel-service';
import { forgetCanceledFlights, readCanceledFlights } from './canceled-flights';
import { CancellationCommit } from './cancellation-commit';

afterEach(forgetCanceledFlights);

/** Hana's trip, or somebody's like hers, of which the way there is taken out. */
async function start(lastName = 'Sato') {
  const airline = new TestAirline();
  const recordLocator = lastName === 'Sato' ? 'FAMILY' : await airline.copyTrip('FAMILY', lastName);
  pollQuickly(airline);
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  const openTrip = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular(),
      new TestFlags().provider,
      { provide: AnalyticsService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell } },
      { provide: PurchaseEvents, useValue: { sendCancellationEvent: vi.fn() } },
      { provide: OPEN_TRIP, useValue: openTrip },
    ],
  });
  await signIn(airline, 'hana@tavro.example');
  const request = { recordLocator, lastName };
  const bookings = TestBed.inject(BookingDataService);
  await firstValueFrom(bookings.retrieveBooking(request));
  const before = await firstValueFrom(bookings.readCommitted(request));
  const [out, back] = before.journeys.map(({ journeyKey }) => journeyKey);
  const cancel = TestBed.inject(CancelService);
  await firstValueFrom(cancel.initializeService(out));
  const booked = async () => (await firstValueFrom(bookings.readCommitted(request))).journeys.map(({ journeyKey }) => journeyKey);
  const commit = () => firstValueFrom(TestBed.inject(CancellationCommit).commit(before));
  /** As the summary does once it is loaded anew, when the airline may have what was sent. */
  const learn = async (isDone: boolean) => {
    const known = isDone ? await firstValueFrom(bookings.readCommitted(request)) : before;
    return firstValueFrom(TestBed.inject(CancellationCommit).learn(known));
  };
  return { airline, told, openTrip, cancel, commit, learn, booked, out, back };
}

it('cancels what was taken out, and confirms that alone', async () => {
  const { told, cancel, commit, booked, out, back } = await start();
  await firstValueFrom(cancel.cancelJourneys());
  expect(await commit()).toBe(true);
  expect(await booked()).toEqual([back]);
  const { journeys, givesBack } = readCanceledFlights()!;
  expect([journeys.map(({ journeyKey }) => journeyKey), givesBack]).toEqual([[out], true]);
  expect(decodeURIComponent(TestBed.inject(Router).url)).toBe(`/tabs/my-trips/trip/cancel/success/FAMILY/${out}`);
  expect(told).toEqual(['Your Flight has been successfully canceled.']);
});

it.each([
  ['in the page’s words', 'X1', 'Unable to cancel your flight at this time.'],
  ['in the page’s words, too, when the session has ended', 'H2', 'Unable to cancel your flight at this time.'],
  ['with whom to ask about passes', 'B5', 'There was an error with this cancellation. Please chat with customer service for help.'],
])('leaves the flights booked when the airline refuses, and says so %s', async (_, code, text) => {
  const { airline, told, cancel, commit, booked, out, back } = await start();
  await firstValueFrom(cancel.cancelJourneys());
  await airline.trouble({ operation: 'commitBookingV2', code });
  expect(await commit()).toBe(false);
  expect([await booked(), told, readCanceledFlights()]).toEqual([[out, back], [text], null]);
});

it('leaves the flights booked when the airline takes the change for another booking', async () => {
  const { told, cancel, commit, booked, out, back } = await start('Duplicate');
  await firstValueFrom(cancel.cancelJourneys());
  expect(await commit()).toBe(false);
  expect([await booked(), told, readCanceledFlights()]).toEqual([[out, back], ['Unable to cancel your flight at this time.'], null]);
});

it('shows the trip when nobody knows whether the flights are cancelled', async () => {
  const { airline, told, openTrip, cancel, commit } = await start();
  await firstValueFrom(cancel.cancelJourneys());
  await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
  expect(await commit()).toBe(true);
  expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'FAMILY', lastName: 'Sato' });
  expect([told.length, TestBed.inject(StoreService).snapshot().booking]).toEqual([1, null]);
});

it.each([
  ['was done before', true],
  ['is still to be done', false],
])('learns after a reload what became of a cancellation that %s, and cancels nothing more', async (_, isDone) => {
  const { airline, told, openTrip, cancel, commit, learn, booked, out, back } = await start();
  await firstValueFrom(cancel.cancelJourneys());
  // The page goes as soon as the commit is sent.
  await airline.trouble({ operation: 'bookingStatus', late: 60_000 });
  const sent = commit().catch(() => undefined);
  await vi.waitFor(async () => expect(await airline.calls('bookingStatus')).toHaveLength(1));
  await airline.endTrouble();
  void sent;
  expect(await learn(isDone)).toBe(true);
  expect([await booked(), told]).toEqual([[back], ['Your Flight has been successfully canceled.']]);
  if (isDone) {
    expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'FAMILY', lastName: 'Sato' });
    // Or the way there asks whether to discard it.
    expect(TestBed.inject(StoreService).snapshot().booking).toBeNull();
  } else expect(decodeURIComponent(TestBed.inject(Router).url)).toBe(`/tabs/my-trips/trip/cancel/success/FAMILY/${out}`);
  expect(await airline.calls('commitBookingV2')).toHaveLength(1);
  expect(await learn(true)).toBe(false);
});

it('finds all flights again after a failure, and gives the car up once more', async () => {
  const { airline, cancel } = await start();
  await airline.trouble({ operation: 'bookingFromState', status: 503, times: 1 });
  await expect(firstValueFrom(cancel.cancelJourneys())).rejects.toThrow();
  expect(TestBed.inject(StoreService).snapshot().booking!.journeys).toHaveLength(2);
  expect(await airline.calls('CancelTravelCommerceCar')).toHaveLength(1);
});
