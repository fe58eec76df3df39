/*
 * Checks how the reference data is loaded, cached and shared, and how a booking's stations are
 * described, with the real services running against a `TestAirline` that supplies their providers.
 * Each test calls `start` first, which configures a fresh injector, then reads through a service
 * and compares what came back with the store's snapshot or with the requests the airline received.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import { PrimaryResourcesService } from './primary-resources-service';
import { StationDataAccessService } from './station-data-access-service';
import { getStationsByStationCodes } from './station-helper';

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  return { airline, service: TestBed.inject(PrimaryResourcesService), store: TestBed.inject(StoreService) };
}

it('loads stations with their cities into the store, and keeps them on the device for half an hour', async () => {
  // Only `Date` is faked, because the cache compares its expiration with `Date.now()`. Timers and
  // promises keep running, so the awaited reads can finish.
  vi.useFakeTimers({ toFake: ['Date'] });
  const { service, store } = start();
  expect(await firstValueFrom(service.getCachedPrimaryResources())).toBeNull();
  const resources = await firstValueFrom(service.getPrimaryResources());
  // The store gets the very object the caller gets, hence `toBe`. The copy from the device is only
  // compared by content below.
  expect(store.snapshot().primaryResources).toBe(resources);
  expect(getStationsByStationCodes(resources, ['BOS'])[0]?.locationDetails.cityName).toBe('Boston');

  vi.setSystemTime(Date.now() + 29 * 60_000);
  expect(await firstValueFrom(service.getCachedPrimaryResources())).toEqual(resources);
  // The two steps add up to 31 minutes, one past the time to live of 30, so the saved data no
  // longer counts.
  vi.setSystemTime(Date.now() + 2 * 60_000);
  expect(await firstValueFrom(service.getCachedPrimaryResources())).toBeNull();
});

it('leaves the store unchanged when the gateway fails', async () => {
  const { airline, service, store } = start();
  await airline.trouble({ operation: 'primaryResources', status: 503 });
  // The failure reaches the caller as an error, before the step that writes to the store and the
  // device.
  await expect(firstValueFrom(service.getPrimaryResources())).rejects.toThrow('503');
  expect(store.snapshot().primaryResources).toBeNull();
});

it('describes each station of a booking and of its hotel once', async () => {
  const { airline, store } = start();
  // Builds just the part of a journey that the station codes are read from: one segment with one
  // leg.
  const leg = (origin: string, destination: string) => ({ segments: [{ legs: [{ designator: { origin, destination } }] }] });
  const booking = { journeys: [leg('BOS', 'DEN'), leg('DEN', 'BOS')] } as unknown as Booking;
  const hotel = { itinerary: { destination_station: 'AUS' } };
  await firstValueFrom(TestBed.inject(StationDataAccessService).getBookingStationInformation(booking, true, hotel));
  const [call] = await airline.calls('stationInformation');
  // The journeys yield BOS, DEN, DEN, BOS. Duplicates go, first appearances keep their place, and
  // the hotel's AUS comes last.
  expect((call?.body as { variables: unknown }).variables).toEqual({ stationCodes: ['BOS', 'DEN', 'AUS'] });
  expect(store.snapshot().stationInformation?.['DEN']).toMatchObject({ iataStationCode: 'DEN', locationName: 'Denver' });
});
