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
const hotelBooking = { itinerary: {} } as TripCopy['hotelBooking'];
const passport = { documentTypeCode: 'P', number: 'X1234567' };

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
  return { copies, read: () => firstValueFrom(copies.read('K7QM2X')) };
}

it('keeps the copy after a check-in, with the guests’ new state but without their documents’ numbers', async () => {
  const { copies, read } = start();
  copies.update('K7QM2X', aTrip(CheckedIn, 'out', 'back'));
  await vi.waitFor(async () => expect((await read())?.booking.journeys).toEqual(aTrip(CheckedIn, 'out', 'back').journeys));
  const copy = (await read())!;
  expect(copy.flightStatusResults).toEqual(copy.booking.journeys.map((journey) => ({ journey, delays: {} })));
  expect(copy.hotelBooking).toEqual(hotelBooking);
  expect(copy.booking.passengers[0]!.value.travelDocuments).toEqual([{ ...passport, number: '*' }]);
});

it('removes the copy when a flight was cancelled', async () => {
  const { copies, read } = start();
  copies.update('K7QM2X', aTrip(Default, 'back'));
  await vi.waitFor(async () => expect(await read()).toBeNull());
});

it('removes a cancelled trip from the list on the device, too', async () => {
  const { copies } = start();
  const cache = TestBed.inject(OfflineCacheService);
  cache.setItem(MyTripsCacheKey.MyTripsCache, [{ recordLocator: 'K7QM2X' }, { recordLocator: 'AHEADX' }]);
  copies.update('K7QM2X', aTrip(Default));
  const list = () => firstValueFrom(cache.getItem(MyTripsCacheKey.MyTripsCache));
  await vi.waitFor(async () => expect(await list()).toEqual([{ recordLocator: 'AHEADX' }]));
});

it('saves nothing once the traveller has logged out', async () => {
  const { copies, read } = start();
  const write = vi.spyOn(copies, 'write');
  copies.update('K7QM2X', aTrip(CheckedIn, 'out', 'back'));
  TestBed.inject(StoreService).onLogOutSubject.next();
  copies.forgetAll();
  await vi.waitFor(async () => expect(await read()).toBeNull());
  expect(write).not.toHaveBeenCalled();
});
