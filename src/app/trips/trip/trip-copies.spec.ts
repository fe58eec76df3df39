/*
 * Exercises `TripCopies` against the offline cache, without a server. Every test saves the same
 * two-flight trip through `start`, changes it and then reads the cache again. Because `update` and
 * `remove` finish only after a cache read, the results are polled with `vi.waitFor`.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { LiftStatus } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { OfflineCacheService } from '../../platform/storage/offline-cache-service';
import { MyTripsCacheKey } from '../../platform/storage/storage-keys';
import type { TripCopy } from './trip-copies';
import { TripCopies } from './trip-copies';

const { CheckedIn, Default } = LiftStatus;
/**
 * An `itinerary`, even an empty one, makes `write` store the hotel. A bare `{}` would count as
 * unread and be skipped.
 */
const hotelBooking = { itinerary: {} } as TripCopy['hotelBooking'];
const passport = { documentTypeCode: 'P', number: 'X1234567' };

/**
 * The segment keys decide whether two trips have the same flights: 'out,back' equals 'out,back'
 * but not 'later,back'. Without keys, the trip has no journeys.
 */
const aTrip = (liftStatus: LiftStatus, ...segmentKeys: string[]) =>
  aBooking({
    recordLocator: 'K7QM2X',
    guests: [{ travelDocuments: [passport] }],
    journeys: segmentKeys.map((segmentKey) =>
      aJourney({ journeyKey: segmentKey, segments: [aSegment({ segmentKey, passengerSegment: aboard({ liftStatus }) })] }),
    ),
  });

/** Saves a trip there and back on which nobody is checked in. */
function start() {
  const copies = TestBed.inject(TripCopies);
  const booking = aTrip(Default, 'out', 'back');
  const flightStatusResults = booking.journeys.map((journey) => ({ journey, delays: {} }) as FlightStatusResult);
  copies.write(['K7QM2X'], { booking, flightStatusResults, hotelBooking, stationInformation: {} });
  const cache = TestBed.inject(OfflineCacheService);
  // The second trip shows whether a change removes one entry or the whole list.
  cache.setItem(MyTripsCacheKey.MyTripsCache, [{ recordLocator: 'K7QM2X' }, { recordLocator: 'AHEADX' }]);
  const listed = () => firstValueFrom(cache.getItem<{ recordLocator: string }[]>(MyTripsCacheKey.MyTripsCache));
  return { copies, booking, listed, read: () => firstValueFrom(copies.read('K7QM2X')) };
}

it('keeps the copy after a check-in, with the guests’ new state but without their documents’ numbers', async () => {
  const { copies, booking, read } = start();
  copies.update('K7QM2X', booking, aTrip(CheckedIn, 'out', 'back'));
  await vi.waitFor(async () => expect((await read())?.booking.journeys).toEqual(aTrip(CheckedIn, 'out', 'back').journeys));
  const copy = (await read())!;
  // Each status result carries its own journey, so the check-in has to reach both places.
  expect(copy.flightStatusResults).toEqual(copy.booking.journeys.map((journey) => ({ journey, delays: {} })));
  expect(copy.hotelBooking).toEqual(hotelBooking);
  // The changed booking brings the full number back in, so `write` must mask it again on this
  // path.
  expect(copy.booking.passengers[0]!.value.travelDocuments).toEqual([{ ...passport, number: '*' }]);
});

it.each([
  ['all flights were cancelled', []],
  ['one of two flights was cancelled', ['back']],
  ['a flight was moved', ['later', 'back']],
])('removes the copy, and the trip from the list on the device, when %s', async (_, after) => {
  const { copies, booking, listed, read } = start();
  copies.update('K7QM2X', booking, aTrip(Default, ...after));
  await vi.waitFor(async () => expect(await listed()).toEqual([{ recordLocator: 'AHEADX' }]));
  // `remove` drops the copy before it reads the list, so this needs no further wait.
  expect(await read()).toBeNull();
  // An empty list would say that the member has no trips.
  copies.remove(['AHEADX']);
  await vi.waitFor(async () => expect(await listed()).toBeNull());
});

// In the first case both bookings hold 'moved', so `update` sees no change by the traveller. Only
// the comparison with the saved 'out,back' fails, and the list stays as it is.
it.each<[string, (copies: TripCopies) => void]>([
  [
    'the airline had moved a flight before a check-in',
    (copies) => copies.update('K7QM2X', aTrip(Default, 'moved'), aTrip(CheckedIn, 'moved')),
  ],
  ['the changed trip can’t be read', (copies) => copies.forget('K7QM2X')],
])('removes only the copy when %s', async (_, change) => {
  const { copies, listed, read } = start();
  change(copies);
  await vi.waitFor(async () => expect(await read()).toBeNull());
  expect(await listed()).toHaveLength(2);
});

it('saves nothing once the traveller has logged out', async () => {
  const { copies, booking, read } = start();
  // The spy comes after `start`, whose own write would otherwise be counted.
  const write = vi.spyOn(copies, 'write');
  copies.update('K7QM2X', booking, aTrip(CheckedIn, 'out', 'back'));
  // The log-out must come while `update` is still reading the copy, because it is what cancels the
  // pending write.
  TestBed.inject(StoreService).onLogOutSubject.next();
  copies.forgetAll();
  await vi.waitFor(async () => expect(await read()).toBeNull());
  expect(write).not.toHaveBeenCalled();
});
