import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import type { Journey } from '../model/booking/booking';
import { FlightStatus, SegmentType } from '../model/flights/flight-status';
import { getEditJourneyInfo } from '../model/flights/journey-restrictions';
import { getFlightDurationFromJourney } from './flight-durations';
import { StatusService } from './status-service';

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  return { airline, service: TestBed.inject(StatusService) };
}

/** All flights of that day have arrived. */
const twoDaysAgo = () => new Date(Date.now() - 2 * 86_400_000).toISOString().slice(0, 10);
const numberOf = ({ segments }: Journey) => segments[0]!.identifier!.identifier!;

it('finds the flights of a route with the status of each', async () => {
  const { service } = start();
  const results = await firstValueFrom(service.getTripInformationSearch({ origin: 'BOS', destination: 'DCA', beginDate: twoDaysAgo() }));
  const cancelled = results.filter(({ journey, statusPacks }) => statusPacks[journey.journeyKey]!.status === FlightStatus.Cancelled);
  expect(results).toHaveLength(60);
  expect(cancelled.map(({ journey }) => numberOf(journey))).toEqual(['147']);
  const flown = results.filter((result) => !cancelled.includes(result));
  const descriptions = flown.map(({ journey, statusPacks }) => statusPacks[journey.journeyKey]!.description);
  expect(new Set(descriptions)).toEqual(new Set(['Arrived']));
  expect(flown.every(({ journey }) => /^1h \d+m$/.test(getFlightDurationFromJourney(journey, true)))).toBe(true);
});

it('returns live times for the airline’s own booked flight, and only the schedule for a partner’s', async () => {
  const { service } = start();
  const [found] = await firstValueFrom(service.getTripInformationSearch({ flightNumber: '107', beginDate: twoDaysAgo() }));
  const departureOf = async (segmentType: SegmentType | undefined) => {
    const segments = found!.journey.segments.map((segment) => ({ ...segment, segmentType }));
    const { departureDisplayTimes } = await firstValueFrom(service.getTripInformationByJourney({ ...found!.journey, segments }));
    return Object.values(departureDisplayTimes)[0]!;
  };
  const { departure } = found!.journey.designator;
  const late = new Date(Date.parse(`${departure}Z`) + 45 * 60_000).toISOString().slice(0, 19);
  expect(await departureOf(undefined)).toEqual({ type: 'Actual', time: late });
  expect(await departureOf(SegmentType.InterlineOutbound)).toEqual({ type: 'Scheduled', time: departure });
});

it.each(['America/New_York', 'Asia/Tokyo'])("searches the device's current day by default, in %s", async (zone) => {
  vi.stubEnv('TZ', zone);
  const { service } = start();
  const results = await firstValueFrom(service.getTripInformationSearch({ flightNumber: '101' }));
  const today = new Date().toLocaleDateString('en-CA');
  expect(results.map(({ journey }) => journey.designator.departure.slice(0, 10))).toEqual([today]);
});

it('finds nothing without a flight number or both stations, and reports it', async () => {
  const { airline, service } = start();
  expect(await firstValueFrom(service.getTripInformationSearch({ origin: 'BOS' }))).toEqual([]);
  expect(airline.reports.map(({ message }) => message)).toEqual(['No search criteria provided']);
  expect(await airline.calls()).toEqual([]);
});

it('fails when it cannot read the status of the flights', async () => {
  const { airline, service } = start();
  await airline.trouble({ operation: 'tripInformationStatusv2Batch', status: 503 });
  await expect(firstValueFrom(service.getTripInformationSearch({ flightNumber: '101' }))).rejects.toThrow('503');
});

it('goes by the timetable while it cannot read the status of a booked flight, without calling it on time', async () => {
  const { airline, service } = start();
  const [found] = await firstValueFrom(service.getTripInformationSearch({ flightNumber: '107' }));
  const { journey } = found!;
  await airline.trouble({ operation: 'tripInformationStatusv2Batch', status: 503 });
  const result = await firstValueFrom(service.getTripInformationByJourney(journey));
  const [leg] = journey.segments[0]!.legs;
  expect(result.departureDisplayTimes[leg!.legKey]).toEqual({ type: 'Scheduled', time: leg!.designator.departure });
  const departure = Date.parse(`${leg!.legInfo!.departureTimeUtc!.replace('Z', '')}Z`);
  const canEdit = (minutes: number) => getEditJourneyInfo(journey, result, departure - minutes * 60_000).canEdit;
  expect([canEdit(20), canEdit(10)]).toEqual([true, false]);
  expect(Object.values(result.statusPacks).map((pack) => pack!.status)).not.toContain(FlightStatus.OnTime);
});
