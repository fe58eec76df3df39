/*
 * Runs a cancellation from the selection of a flight to the commit against a simulated airline,
 * and checks what stays booked, what the traveller is told and which page opens. `start` builds
 * the whole setting and hands back closures over it. The tests that commit cancel first, because
 * this takes the flight out of the session's booking, and the commit then compares that booking
 * with the committed one. Trouble for one airline operation is set up between the two steps, so
 * that it hits the commit and not the preparation.
 */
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
import { CommittedBooking } from '../../core/booking/committed-booking';
import { PendingCommit } from '../../core/booking/pending-commit';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { CancelService } from './cancel-service';
import { CancellationCommit } from './cancellation-commit';

/** Hana's trip, or a copy of it under another last name, with the outbound flight selected. */
async function start(lastName = 'Sato') {
  // Only Sato uses FAMILY itself. Another last name gets a copy with a record locator of its own,
  // which every later request has to carry.
  const airline = new TestAirline();
  const recordLocator = lastName === 'Sato' ? 'FAMILY' : await airline.copyTrip('FAMILY', lastName);
  pollQuickly(airline);
  // Collects the texts of ordinary and sticky notifications alike, so comparing the whole array
  // also proves that nothing else was told.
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
  // Read before anything is cancelled: `commit` finds the removed flights and the amounts by
  // comparing the session's booking with this one.
  const before = await firstValueFrom(bookings.readCommitted(request));
  // Relies on the trip having its outbound flight first and its return flight second.
  const [out, back] = before.journeys.map(({ journeyKey }) => journeyKey);
  const cancel = TestBed.inject(CancelService);
  await firstValueFrom(cancel.initializeService(out));
  // Reads the committed booking anew at each call, so a test sees the state after its commit and
  // not the one from the start.
  const booked = async () => (await firstValueFrom(bookings.readCommitted(request))).journeys.map(({ journeyKey }) => journeyKey);
  const commit = () => firstValueFrom(TestBed.inject(CancellationCommit).commit(before));
  // A function for the same reason: what was cancelled is kept only once a commit succeeds.
  const canceled = () => TestBed.inject(CommittedBooking).trip?.canceled;
  return { airline, told, openTrip, cancel, commit, canceled, booked, out, back };
}

it('cancels the selected flight, and confirms only that one', async () => {
  const { told, cancel, commit, canceled, booked, out, back } = await start();
  await firstValueFrom(cancel.cancelJourneys());
  // Taken between cancelling and committing, while the session's booking holds the change. A
  // negative balance is owed to the traveller, so a balance of -120 has to turn up as 120 dollars
  // given back.
  const { balanceDue } = TestBed.inject(StoreService).snapshot().booking!.breakdown!;
  expect(await commit()).toBe(true);
  expect(await booked()).toEqual([back]);
  expect(balanceDue).toBeLessThan(0);
  expect(canceled()).toMatchObject({ journeys: [{ journeyKey: out }], dollars: -balanceDue, points: 0 });
  // A finished change must not leave its memo behind as one that is still pending.
  expect(TestBed.inject(PendingCommit).last).toBeUndefined();
  // Exactly one flight was cancelled, so its key ends the path. The URL is decoded because the
  // router may escape characters of the key.
  expect(decodeURIComponent(TestBed.inject(Router).url)).toBe(`/tabs/my-trips/trip/cancel/success/FAMILY/${out}`);
  expect(told).toEqual(['Your Flight has been successfully canceled.']);
});

it.each([
  ['the page’s own message', 'X1', 'Unable to cancel your flight at this time.'],
  ['the page’s own message, also when the session has ended', 'H2', 'Unable to cancel your flight at this time.'],
  [
    'whom to contact about the boarding passes',
    'B5',
    'There was an error with this cancellation. Please chat with customer service for help.',
  ],
])('keeps the flights booked when the airline refuses, and shows %s', async (_, code, text) => {
  const { airline, told, cancel, commit, canceled, booked, out, back } = await start();
  await firstValueFrom(cancel.cancelJourneys());
  // Set up after the cancellation, so only the commit is refused.
  await airline.trouble({ operation: 'commitBookingV2', code });
  expect(await commit()).toBe(false);
  // The three values show that both flights are still booked, that one message was told and no
  // second one, and that nothing was kept as cancelled.
  expect([await booked(), told, canceled()]).toEqual([[out, back], [text], undefined]);
});

it('opens the trip when somebody else has changed it in the meantime', async () => {
  const { airline, openTrip, cancel, commit, booked, out, back } = await start();
  await firstValueFrom(cancel.cancelJourneys());
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  // True means that another page has opened, here the trip, and not that the flights were
  // cancelled.
  expect(await commit()).toBe(true);
  expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'FAMILY', lastName: 'Sato' });
  // The session's booking is dropped, as it was based on a state of the trip that no longer holds.
  expect([await booked(), TestBed.inject(StoreService).snapshot().booking]).toEqual([[out, back], null]);
});

it('keeps the flights booked when the airline treats the change as a duplicate booking', async () => {
  // No trouble is set up here: the last name of the copied trip is enough to make the simulated
  // airline report a duplicate.
  const { told, cancel, commit, canceled, booked, out, back } = await start('Duplicate');
  await firstValueFrom(cancel.cancelJourneys());
  expect(await commit()).toBe(false);
  expect([await booked(), told, canceled()]).toEqual([[out, back], ['Unable to cancel your flight at this time.'], undefined]);
});

it.each([
  ['the airline never tells', { status: 503, times: 1000 }],
  ['the airline refuses to tell', { code: 'B36' }],
])('opens the trip when it is unknown whether the flights were cancelled, because %s', async (_, trouble) => {
  const { airline, told, openTrip, cancel, commit } = await start();
  await firstValueFrom(cancel.cancelJourneys());
  // The commit itself is left alone and only the question about its result fails, so neither
  // success nor refusal may be claimed.
  await airline.trouble({ operation: 'bookingStatus', ...trouble });
  expect(await commit()).toBe(true);
  expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'FAMILY', lastName: 'Sato' });
  expect([told.length, TestBed.inject(StoreService).snapshot().booking]).toEqual([1, null]);
});

it('restores all flights after a failure, and cancels the car again', async () => {
  const { airline, cancel } = await start();
  // Fails once only, so later calls of the same operation work again and the flights can be
  // restored.
  await airline.trouble({ operation: 'bookingFromState', status: 503, times: 1 });
  await expect(firstValueFrom(cancel.cancelJourneys())).rejects.toThrow();
  // Cancelling had taken the outbound flight out of the session's booking, so a length of 2 shows
  // that it is back.
  expect(TestBed.inject(StoreService).snapshot().booking!.journeys).toHaveLength(2);
  expect(await airline.calls('CancelTravelCommerceCar')).toHaveLength(1);
});
