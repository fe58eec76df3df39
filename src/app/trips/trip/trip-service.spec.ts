/*
 * Runs `TripService` with its real reader and device copies against a simulated airline. Each test
 * signs in through `start` and opens trips with `find`, which goes through the same `findBooking`
 * as the trip's page. The tests then compare three things: the trip that `find` returns, the one
 * held in `trips.trip()`, and what is left on the device. Some make the airline slow or let an
 * operation fail first.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, lastValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { errorEntryOf } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { journeyDateTimeInUtc } from '../../core/model/flights/journey-times';
import { MINUTE } from '../../core/model/time/time-lengths';
import { StoreService } from '../../core/state/store-service';
import { OfflineCacheService } from '../../platform/storage/offline-cache-service';
import { StorageService } from '../../platform/storage/storage-service';
import { MyTripsCacheKeys } from './my-trips-cache-keys';
import { TripCopies } from './trip-copies';
import { TripService } from './trip-service';

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'hana@tavro.example');
  const trips = TestBed.inject(TripService);
  // A load that a newer one replaces completes without a value. `lastValueFrom` would reject then,
  // so the default turns it into null.
  const find = (recordLocator: string, lastName = 'Sato', isOffline = false) =>
    lastValueFrom(trips.findBooking({ recordLocator, lastName, isOffline }), { defaultValue: null });
  return { airline, trips, find, store: TestBed.inject(StoreService) };
}

it('shows the trip that was opened last, even if the answer for the previous one arrives later', async () => {
  const { airline, trips, find } = await start();
  await airline.trouble({ operation: 'bookingGet', late: 300 });
  const first = find('FAMILY');
  // The second load must start only once the first has asked for its booking, or no late answer
  // would be on its way.
  await vi.waitFor(async () => expect(await airline.calls('bookingGet')).toHaveLength(1));
  expect((await find('MOVEDX'))?.recordLocator).toBe('MOVEDX');
  expect(await first).toBeNull();
  expect(trips.trip()?.recordLocator).toBe('MOVEDX');
});

// An empty hotel object means that the hotel could not be read, whereas null would mean that there
// is none.
it.each([
  ['hotel partner', 'booking', { hotelBooking: {} }],
  ['saved companions', 'getSavedContacts', { savedContacts: [] }],
  ['open cases', 'unresolvedSelfServables', { selfServableInfo: { selfServableReason: null, unknown: 'tryAgain' } }],
])('opens a trip without its %s', async (_, operation, without) => {
  const { airline, find } = await start();
  await airline.trouble({ operation, status: 500 });
  const trip = await find('MOVEDX');
  expect(trip).toMatchObject({ recordLocator: 'MOVEDX', ...without });
  // The failure is swallowed for the traveller but must still be reported.
  expect(airline.reports).not.toEqual([]);
});

it('hides a trip that has changed until it is loaded again, but only when the traveller comes back to it', async () => {
  const { trips, find } = await start();
  await find('FAMILY');
  TestBed.inject(TripCopies).forget('FAMILY');
  const request = { recordLocator: 'FAMILY', lastName: 'Sato', isOffline: false };
  // Left unawaited on purpose: the next `findBooking` cancels this load, so the trip still counts
  // as changed. Had it finished, the new visit would have kept the trip visible.
  trips.findBooking(request).subscribe();
  expect(trips.trip()?.recordLocator).toBe('FAMILY');
  const load = lastValueFrom(trips.findBooking({ ...request, isNewVisit: true }));
  // The trip is cleared as soon as the load is subscribed to, before any answer arrives.
  expect(trips.trip()).toBeNull();
  await load;
  trips.findBooking({ ...request, isNewVisit: true }).subscribe();
  // The finished load has reset the mark, so another new visit keeps the trip on screen.
  expect(trips.trip()).not.toBeNull();
});

it('doesn’t open another traveller’s trip, even for a member', async () => {
  const { trips, find } = await start();
  const failure = await find('AHEADX', 'Sato').catch((error: unknown) => error);
  expect(errorEntryOf(failure)).toMatchObject({ code: 'MT25', message: 'The last name does not match the booking.' });
  expect(trips.trip()).toBeNull();
});

it('finds a trip by another airline’s code, and offline by either code', async () => {
  const { airline, find } = await start();
  // The lower-case code also checks that copies are saved and compared without regard to case.
  expect(await find('partnr')).toMatchObject({ recordLocator: 'SHARED', isExternalPnrBooking: true, interlineBooking: true });
  // The number of calls so far. It must not grow while the copies are read offline.
  const asked = (await airline.calls()).length;
  for (const code of ['PARTNR', 'SHARED']) {
    const copy = await find(code, 'Sato', true);
    // The open cases aren't part of a copy, so offline they are always marked as unread.
    expect(copy).toMatchObject({
      recordLocator: 'SHARED',
      offlineView: true,
      hotelBooking: null,
      selfServableInfo: { unknown: 'tryAgain' },
    });
    expect(copy?.stationInformation['AUS']).toBeDefined();
  }
  expect(await airline.calls()).toHaveLength(asked);
});

it('keeps a trip on the device after its last flight has landed, but not once its flights are cancelled', async () => {
  const { airline, find } = await start();
  const { booking, flightStatusResults } = (await find('GROUND'))!;
  const landing = Date.parse(journeyDateTimeInUtc(booking.journeys.at(-1)!, flightStatusResults.at(-1), false));
  // Only `Date` is faked, so real timers still drive the requests and `vi.waitFor`. The airline's
  // clock is set to the same moment, five minutes after landing.
  vi.useFakeTimers({ toFake: ['Date'], now: landing + 5 * MINUTE });
  await airline.setClock(Date.now());
  // Loads the trip online first, since that load is what writes or removes the copy, and then
  // looks on the device.
  const isKept = async () => {
    await find('GROUND');
    return !!(await firstValueFrom(TestBed.inject(TripCopies).read('GROUND')));
  };
  expect(await isKept()).toBe(true);
  // A booking without journeys makes the load call `remove` instead of `write`.
  vi.spyOn(TestBed.inject(BookingDataService), 'readCommitted').mockReturnValue(of({ ...booking, journeys: [] }));
  expect(await isKept()).toBe(false);
});

it('saves no document numbers on the device, and removes everything after a sign-out', async () => {
  const { trips, find, store } = await start();
  const trip = (await find('FAMILY'))!;
  trip.booking.passengers[0]!.value.travelDocuments = [{ documentTypeCode: 'P', number: 'X1234567' }];
  await find('MOVEDX');
  const cache = TestBed.inject(OfflineCacheService);
  const keys = async () => (await firstValueFrom(TestBed.inject(StorageService).getAllKeys())).filter((key) => key.includes('my-trips-'));
  // Proves that the key filter finds saved trips, without which the empty list at the end would
  // mean nothing.
  expect(await keys()).toContain(`_cache_${MyTripsCacheKeys.BookingCacheKey('MOVEDX')}`);
  expect(JSON.stringify(await firstValueFrom(cache.getItem(MyTripsCacheKeys.BookingCacheKey('FAMILY'))))).not.toContain('X1234567');
  store.onLogOutSubject.next();
  // The service clears its trip as soon as the log-out is announced, while the copies stay until
  // `forgetAll` runs.
  expect(trips.trip()).toBeNull();
  // The app's start-up does this after a sign-out.
  TestBed.inject(TripCopies).forgetAll();
  await vi.waitFor(async () => expect(await keys()).toEqual([]));
});
