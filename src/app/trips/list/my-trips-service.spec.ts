import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import type { PrimaryResources } from '../../core/model/resources';
import { StoreService } from '../../core/state/store-service';
import { MyTripsService } from './my-trips-service';

const stations = { values: [{ stationCode: 'PHX', locationDetails: { cityName: 'Phoenix' } }] };

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'hana@tavro.example');
  TestBed.inject(StoreService).primaryResourcesSubject.next({ stations } as unknown as PrimaryResources);
  const service = TestBed.inject(MyTripsService);
  const alerts = async () => {
    const { upcomingTrips } = await firstValueFrom(service.tavroTrips());
    return Object.fromEntries<string | null | undefined>(
      upcomingTrips.map(({ recordLocator, statusAlert }) => [recordLocator!, statusAlert] as const),
    );
  };
  return { airline, service, alerts };
}

it('lists a member’s trips with their cities, and marks flights that the airline has moved', async () => {
  const { service, alerts } = await start();
  const { upcomingTrips, pastTrips } = await firstValueFrom(service.tavroTrips());
  expect(upcomingTrips.find(({ recordLocator }) => recordLocator === 'MOVEDX')).toMatchObject({ cityName: 'Phoenix' });
  expect(pastTrips).toMatchObject([{ recordLocator: 'BEENTO', cityName: '' }]);
  // An existing alert isn't replaced.
  expect(await alerts()).toMatchObject({ MOVEDX: 'Flight Changed', GROUND: 'Flight Canceled', FAMILY: null });
});

it('lists trips without these marks when the changes can’t be read, and fails when the trips themselves can’t', async () => {
  const { airline, service, alerts } = await start();
  await airline.trouble({ operation: 'unresolvedSelfServables', status: 500 });
  expect(await alerts()).toMatchObject({ MOVEDX: null, GROUND: 'Flight Canceled' });
  expect(airline.reports).not.toEqual([]);
  await airline.trouble({ operation: 'tavroTrips', status: 500 });
  await expect(firstValueFrom(service.tavroTrips())).rejects.toThrow();
});

it('reads the changes of upcoming trips and of those that ended less than eight days ago', async () => {
  // The device's clock has just skipped an hour.
  vi.stubEnv('TZ', 'America/New_York');
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-15T12:00Z') });
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
  const trips = { ahead: hoursAgo(-400), justOver: hoursAgo(7 * 24 + 23), over: hoursAgo(8 * 24), endless: null, unreadable: 'soon' };
  const pastTrips = Object.entries(trips).map(([bookingKey, endDate]) => ({ bookingKey, endDate }));
  const getBookingSelfServableInfo = vi.fn(() => of(new Map()));
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      { provide: MyTripsApiService, useValue: { getTavroTrips: () => of({ data: { tavroTrips: { pastTrips } } }) } },
      { provide: SelfServeApiService, useValue: { getBookingSelfServableInfo } },
    ],
  });
  TestBed.inject(StoreService).primaryResourcesSubject.next({ stations } as unknown as PrimaryResources);
  await firstValueFrom(TestBed.inject(MyTripsService).tavroTrips());
  expect(getBookingSelfServableInfo).toHaveBeenCalledExactlyOnceWith(['ahead', 'justOver']);
});
