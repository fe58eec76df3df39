/*
 * Runs `NextTripSource` against a test airline, so that requests, booking mapping and the building
 * of statuses are checked together. A test signs in as a traveller whose booking has the needed
 * state, then awaits the first value of `find`, `renew` or `getNextTripFlightStatusResults`.
 * Failures come either from `airline.trouble`, which disturbs one named operation, or from a spy
 * that replaces one service's answer. Where a test needs a known trip, it must be found before the
 * trouble starts.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { StatusService } from '../../core/flight-status/status-service';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { LegStatus } from '../../core/model/wire-enums';
import { NextTripSource } from './next-trip-source';

/**
 * The providers are registered before anything is injected, because TestBed refuses further
 * configuration once its injector exists.
 */
async function start(email?: string) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, email);
  return { airline, source: TestBed.inject(NextTripSource) };
}

/**
 * Reads the first status pack only, so a different status in a later pack goes unnoticed. A
 * missing trip throws here, which fails the test.
 */
const statusOf = (trip: { statusResult: { statusPacks: Partial<Record<string, { status: FlightStatus }>> } } | undefined) =>
  Object.values(trip!.statusResult.statusPacks)[0]!.status;

it('finds a trip with gates and live times, without separate requests for its legs', async () => {
  const { airline, source } = await start('priya@tavro.example');
  const trip = (await firstValueFrom(source.find(null)))!;
  expect(trip).toMatchObject({ recordLocator: 'DELAYD', retrieveBookingRequest: { lastName: 'Raman' } });
  expect(statusOf(trip)).toBe(FlightStatus.Delayed);
  expect(Object.values(trip.statusResult.departureDisplayGates)[0]!.gate).toMatch(/^[ABC]\d+$/);
  // Must come before `renew`, which does request live statuses; `find` takes them from the booking
  // through `getMappedLegStatuses`.
  expect(await airline.calls('tripInformationStatusv2Batch')).toEqual([]);
  // The live status gives the same result.
  const renewed = await firstValueFrom(source.renew(trip));
  expect(statusOf(renewed)).toBe(FlightStatus.Delayed);
  expect(renewed.statusResult.departureDisplayTimes).toEqual(trip.statusResult.departureDisplayTimes);
});

it('recognises a cancelled trip, also for the flight search', async () => {
  const { source } = await start('luis@tavro.example');
  expect(statusOf(await firstValueFrom(source.find(null)))).toBe(FlightStatus.Cancelled);
  // A cancelled journey has to pass `futureJourneyFilter`; otherwise the list is empty and
  // `statusOf` throws.
  const [statusResult] = await firstValueFrom(source.getNextTripFlightStatusResults());
  expect(statusOf({ statusResult: statusResult! })).toBe(FlightStatus.Cancelled);
});

it('knows that a trip isn’t paid yet', async () => {
  const { source } = await start('evan@tavro.example');
  expect(await firstValueFrom(source.find(null))).toMatchObject({ recordLocator: 'UNPAID', owedTo: 'airline' });
});

it('keeps the known names and self-service case when their requests fail, and fails when the airline refuses', async () => {
  const { airline, source } = await start('luis@tavro.example');
  const known = await firstValueFrom(source.find(null));
  await airline.trouble({ operation: 'stationInformation', status: 500 });
  await airline.trouble({ operation: 'unresolvedSelfServables', status: 500 });
  // The fallback for the self-service case applies because `known` has the same booking key. With
  // `null` instead, the reason would be null and the stations an empty record.
  const found = await firstValueFrom(source.find(known!));
  expect(found).toMatchObject({ selfServableReason: SelfServableReason.Iroped, stationInformation: known!.stationInformation });
  // The booking itself has no fallback, so this error reaches the caller even though the secondary
  // ones didn't.
  await airline.trouble({ operation: 'nextTrip', code: 'MT5' });
  await expect(firstValueFrom(source.find(null))).rejects.toThrow('MT5');
});

it('treats errors next to the data as a failure, not as the end of all trips', async () => {
  const { source } = await start('luis@tavro.example');
  // Without `errors`, a null `nextTrip` means that no trip is ahead, and `MobileNextTripService`
  // would then remove the stored one.
  const answer = { data: { nextTrip: null }, errors: [{ message: 'Out of order.' }] };
  vi.spyOn(TestBed.inject(MyTripsApiService), 'getNextTrip').mockReturnValue(of(answer));
  await expect(firstValueFrom(source.find(null))).rejects.toThrow('Out of order.');
});

it('fails instead of putting a late flight back on schedule when its status is missing', async () => {
  const { airline, source } = await start('priya@tavro.example');
  const known = (await firstValueFrom(source.find(null)))!;
  await airline.trouble({ operation: 'tripInformationStatusv2Batch', status: 500 });
  await expect(firstValueFrom(source.renew(known))).rejects.toThrow();
});

it('tells the flight search that a flight is late even if its live status is missing', async () => {
  const { source } = await start('priya@tavro.example');
  // An empty record overrides nothing when spread over the booking's own leg statuses, so the
  // delay survives. `renew` has no booking to fall back on.
  vi.spyOn(TestBed.inject(StatusService), 'getLegStatuses').mockReturnValue(of({}));
  const [statusResult] = await firstValueFrom(source.getNextTripFlightStatusResults());
  expect(statusOf({ statusResult: statusResult! })).toBe(FlightStatus.Delayed);
});

it('learns that the flight was cancelled after its times and gate were known', async () => {
  const { source } = await start('luis@tavro.example');
  const { statusResult, ...trip } = (await firstValueFrom(source.find(null)))!;
  const leg = statusResult.journey.segments[0]!.legs[0]!;
  // Changed in place: `known` shares this journey, so `renew` starts from a leg marked as normal.
  leg.legInfo!.status = LegStatus.Normal;
  const known = {
    ...statusResult,
    estimatedDepartureDateTimes: { [leg.legKey]: leg.designator.departure },
    estimatedDepartureGates: { [leg.legKey]: 'B4' },
  };
  expect(statusOf(await firstValueFrom(source.renew({ ...trip, statusResult: known })))).toBe(FlightStatus.Cancelled);
});
