import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { NextTripSource } from './next-trip-source';

async function start(email?: string) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, email);
  return { airline, source: TestBed.inject(NextTripSource) };
}

const statusOf = (trip: { statusResult: { statusPacks: Partial<Record<string, { status: FlightStatus }>> } } | undefined) =>
  Object.values(trip!.statusResult.statusPacks)[0]!.status;

it('finds a trip with gates and live times, and asks for no leg by itself', async () => {
  const { airline, source } = await start('priya@tavro.example');
  const trip = (await firstValueFrom(source.find(null)))!;
  expect(trip).toMatchObject({ recordLocator: 'DELAYD', retrieveBookingRequest: { lastName: 'Raman' } });
  expect(statusOf(trip)).toBe(FlightStatus.Delayed);
  expect(Object.values(trip.statusResult.departureDisplayGates)[0]!.gate).toMatch(/^[ABC]\d+$/);
  expect(await airline.calls('tripInformationStatusv2Batch')).toEqual([]);
  // The same by the live status.
  const renewed = await firstValueFrom(source.renew(trip));
  expect(statusOf(renewed)).toBe(FlightStatus.Delayed);
  expect(renewed.statusResult.departureDisplayTimes).toEqual(trip.statusResult.departureDisplayTimes);
});

it('knows a cancelled trip, for the search for flights too', async () => {
  const { source } = await start('luis@tavro.example');
  expect(statusOf(await firstValueFrom(source.find(null)))).toBe(FlightStatus.Cancelled);
  const [statusResult] = await firstValueFrom(source.getNextTripFlightStatusResults());
  expect(statusOf({ statusResult: statusResult! })).toBe(FlightStatus.Cancelled);
});

it('goes on without names and case, and fails when the airline refuses', async () => {
  const { airline, source } = await start('luis@tavro.example');
  const known = await firstValueFrom(source.find(null));
  await airline.trouble({ operation: 'stationInformation', status: 500 });
  await airline.trouble({ operation: 'unresolvedSelfServables', status: 500 });
  const found = await firstValueFrom(source.find(known!));
  expect(found).toMatchObject({ selfServableReason: SelfServableReason.Iroped, stationInformation: known!.stationInformation });
  await airline.trouble({ operation: 'nextTrip', code: 'MT5' });
  await expect(firstValueFrom(source.find(null))).rejects.toThrow('MT5');
});

it('takes errors beside the data for a failure, not for the end of all trips', async () => {
  const { source } = await start('luis@tavro.example');
  const answer = { data: { nextTrip: null }, errors: [{ message: 'Out of order.' }] };
  vi.spyOn(TestBed.inject(MyTripsApiService), 'getNextTrip').mockReturnValue(of(answer));
  await expect(firstValueFrom(source.find(null))).rejects.toThrow('Out of order.');
});

it('fails rather than put a late flight back on schedule when its status is missing', async () => {
  const { airline, source } = await start('priya@tavro.example');
  const known = (await firstValueFrom(source.find(null)))!;
  await airline.trouble({ operation: 'tripInformationStatusv2Batch', status: 500 });
  await expect(firstValueFrom(source.renew(known))).rejects.toThrow();
});
