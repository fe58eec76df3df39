/*
 * Tests the flight details from the small text and bearing functions up to the routed page. The
 * first tests call functions with fixed times and a made-up journey from SEA through DEN to BOS,
 * so their results don't depend on the clock. The later ones call open, which sets up a new test
 * airline, puts a token in the store and routes to a component. They then make chosen requests
 * fail or count them, and compare the text on the screen.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { comeBackAfter } from '../../../testing/page-visit';
import { shownText } from '../../../testing/shown-text';
import { NavApiService } from '../../core/api/nav-api-service';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import type { LegStatuses, TripOperationTimes } from '../../core/model/flights/flight-status';
import { LegStatus } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import type { FlightPosition } from '../flight-map/flight-position';
import { MAP_LIBRARY } from '../flight-map/map-library';
import { computeBearing } from './flight-bearing';
import { FlightStatusDetailsBody } from './flight-status-details-body';
import { FlightStatusDetailsPage } from './flight-status-details-page';
import { FlightStatusDetailsService } from './flight-status-details-service';
import type { Waypoint } from './flight-status-service';
import { flightTrack } from './flight-track';
import { flightView } from './flight-view';
import { flownPositions } from './flown-positions';
import { formatTerminal } from './format-terminal';
import { stopRecords } from './stop-record';
import { flightTime, timeLeft } from './time-left';

// One step in each main direction, as latitude and longitude. West is expected as 270, so bearings
// run clockwise from north and are not negative.
it.each([
  [0, 1, 90],
  [1, 0, 0],
  [0, -1, 270],
  [-1, 0, 180],
])('starts from 0, 0 to %d, %d at a bearing of %d', (latitude, longitude, bearing) => {
  expect(computeBearing(0, 0, latitude, longitude)).toBe(bearing);
});

describe('the nose of the plane', () => {
  // The minute goes into the timestamp without padding, so it needs two digits to give a valid
  // time.
  const point = (latitude: number, longitude: number, minute: number): Waypoint => ({
    latitude,
    longitude,
    timeOverWaypoint: `2024-05-01T10:${minute}:00Z`,
  });
  // The first and last points lie north of 0, 0 and the middle one lies east, so the expected
  // track shows which point was chosen.
  const planned = [point(9, 0, 10), point(0, 1, 30), point(9, 0, 50)];
  // With two reports the plane flies from longitude 0 to -1, which is 270, although a planned
  // point is still ahead. With one report at 10:20 the next planned point is that of 10:30, to the
  // east, so 90. At 10:59 no planned point is left and the last one, to the north, gives 0.
  it.each([
    ['away from its previous position', [point(0, 0, 20), point(0, -1, 40)], planned, 270],
    ['to the next planned point after its first report', [point(0, 0, 20)], planned, 90],
    ['to the last planned point when all have passed', [point(0, 0, 59)], planned, 0],
    ['north without a plan', [point(0, 0, 20)], [], 0],
  ])('points %s', (_, actualWaypoints, plannedWaypoints, track) => {
    const route = { flightNumber: '', origin: '', destination: '', actualWaypoints, plannedWaypoints };
    // The waypoints have no altitude or air speed, and both are expected to become 0. The last
    // position is the one whose track turns the plane.
    expect(flownPositions(route).at(-1)).toMatchObject({ track, alt: 0, gspeed: 0 });
  });
});

// A digit with a letter names a terminal and a concourse. From three letters the first is
// expected, and an empty code gives undefined, not an empty text.
it.each([
  ['A', 'Terminal A'],
  ['1B', 'Terminal 1, Concourse B'],
  ['ABC', 'Terminal A'],
  ['', undefined],
])('reads the terminal code "%s"', (code, text) => {
  expect(formatTerminal(code)).toBe(text);
});

// Covers singular and plural for hours and minutes as well as the verb. Less than a whole minute,
// such as 0.9, and a time already past both give an empty text, which flightView drops from its
// summary.
it.each([
  [125, '2 hours and 5 minutes remain'],
  [120, '2 hours remain'],
  [61, '1 hour and 1 minute remain'],
  [60, '1 hour remains'],
  [45, '45 minutes remain'],
  [1, '1 minute remains'],
  [0.9, ''],
  [-65, ''],
])('says how much time is left when %d minutes remain', (minutes, text) => {
  // timeLeft takes milliseconds, so 125 minutes are passed as 7,500,000.
  expect(timeLeft(minutes * 60_000)).toBe(text);
});

describe('a flight with a stop', () => {
  // Departure and arrival start with the last digit of the day: 1T20:00 becomes
  // 2024-05-01T20:00:00. Both time variants are 0, so local times and UTC are the same in these
  // tests.
  const leg = (legKey: string, origin: string, destination: string, departure: string, arrival: string) =>
    aLeg({
      legKey,
      designator: { origin, destination, departure: `2024-05-0${departure}:00`, arrival: `2024-05-0${arrival}:00` },
      legInfo: { departureTimeVariant: 0, arrivalTimeVariant: 0, departureTerminal: '1B', arrivalTerminal: 'C' },
    });
  // The scheduled stop in DEN lasts from 22:00 to 23:05. The second leg lands after midnight,
  // which the tests of the day need.
  const legs = [leg('a', 'SEA', 'DEN', '1T20:00', '1T22:00'), leg('b', 'DEN', 'BOS', '1T23:05', '2T03:00')];
  const journey = aJourney({ segments: [aSegment({ legs })] });
  // Coordinates are written as degrees, minutes and seconds with a direction: 1200000W is read as
  // -120. The latitude is 40 everywhere, so the longitude alone identifies a station.
  const place = (iataStationCode: string, longitude: string) => ({
    iataStationCode,
    stationName: `${iataStationCode} Airport`,
    locationName: iataStationCode.toLowerCase(),
    coordinates: { latitude: '400000N', longitude },
  });
  const stations = { SEA: place('SEA', '1200000W'), DEN: place('DEN', '1000000W'), BOS: place('BOS', '0700000W') };
  // The time is passed in as UTC, in the same short form as for the legs, so the result is built
  // for a fixed moment.
  const resultAt = (statuses: LegStatuses, time: string) =>
    buildFlightStatusResults(initFlightStatusResults([journey]), statuses, [], Date.parse(`2024-05-0${time}:00Z`))[0]!;
  const times = (tripOperationTimes: TripOperationTimes, status = LegStatus.Normal) => ({
    operationDetails: { status, tripOperationTimes },
  });
  // Has actual times at both ends, so the first leg counts as arrived and flightTrack adds its
  // destination to the route flown.
  const landed = times({ offBlockTime: '2024-05-01T20:00:00', onBlockTimes: { actual: '2024-05-01T22:00:00' } });

  it('shows the time, the place and the day at each station', () => {
    // At 22:30 the first leg is on the ground, and the second is expected to leave at 00:10
    // instead of 23:05.
    const result = resultAt({ a: landed, b: times({ departureTimes: { estimated: '2024-05-02T00:10:00' } }) }, '1T22:30');
    const { departure, stops, arrival } = stopRecords(result, stations);
    // The leg has no gate, hence TBD, and its terminal code 1B is written out.
    expect(departure).toMatchObject({
      airportText: 'SEA Airport (SEA)',
      timeLabel: 'Departed',
      updatedTime: '8:00 pm',
      redEyeDate: '',
      terminal: 'Terminal 1, Concourse B',
      gate: 'TBD',
    });
    // The wait runs from the actual arrival at 22:00 to the estimated departure at 00:10, which is
    // 2h 10m; by the schedule it would be 1h 5m.
    expect(stops).toMatchObject([{ cityText: 'den', timeLabel: 'Arrived', updatedTime: '10:00 pm', waitTime: '2h 10m' }]);
    // Only the departure of the second leg has an estimate, so its arrival stays at the scheduled
    // 3:00. That is on the day after the journey began, so the date is shown.
    expect(arrival).toMatchObject({ timeLabel: 'Arriving', updatedTime: '3:00 am', redEyeDate: '(May 2)', scheduledDate: '' });
    // From 22:30 until 3:00 is four and a half hours, with the stop included.
    expect(flightTime(result, Date.parse('2024-05-01T22:30:00Z'))).toBe('4 hours and 30 minutes remain');
  });

  it('shows no time for a leg that is cancelled', () => {
    // The departure belongs to the first leg and the arrival to the second, so cancelling the
    // second must leave the departure time alone.
    const result = resultAt({ a: landed, b: times({}, LegStatus.Canceled) }, '1T22:30');
    const { departure, arrival } = stopRecords(result, stations);
    expect([departure, arrival].map(({ cancelled, updatedTime }) => [cancelled, updatedTime])).toEqual([
      [false, '8:00 pm'],
      [true, '-'],
    ]);
  });

  // Reports carry a recordedAt, while points made from stations have none. The last check of the
  // next test tells them apart by that.
  const reported = (lon: number): FlightPosition => ({ lon, lat: 40, alt: 1, gspeed: 1, track: 0, vspeed: 0, recordedAt: 'then' });
  // Only the first leg has a planned point, at latitude 41, so a plan that skips it or mixes up
  // the legs gives another list.
  const detailsWith = (statuses: LegStatuses, flightPositions: Record<string, FlightPosition[]>, known = stations) => ({
    flightStatusResult: resultAt(statuses, '1T22:30'),
    stationInformation: known,
    standbyLists: {},
    flightPositions,
    plannedRoutes: { a: [[-110, 41]] as [number, number][], b: [] },
  });
  const longitudes = (points: readonly FlightPosition[]) => points.map(({ lon }) => lon);

  it('is tracked through its stop, and its track ends in the air only while it is flying', () => {
    const flying = flightTrack(detailsWith({ a: landed }, { a: [reported(-110)], b: [reported(-90)] }));
    // Origin, report, stop, report: DEN at -100 is added because the first leg has landed, and BOS
    // at -70 is missing because the second has not.
    expect(longitudes(flying.flightPositions)).toEqual([-120, -110, -100, -90]);
    // The planned route runs to BOS whether or not the plane has landed.
    expect(flying.plannedRoute).toEqual([[-120, 40], [-110, 41], [-100, 40], [-70, 40]]); // prettier-ignore
    const waiting = flightTrack(detailsWith({ a: landed }, { a: [reported(-110)], b: [] }));
    // With no report from the second leg the track ends at DEN, a station point without
    // recordedAt.
    expect(waiting.flightPositions.at(-1)!.recordedAt).toBeUndefined();
  });

  it('is drawn without stations whose location is unknown', () => {
    const { SEA, BOS } = stations;
    // DEN is taken out of the known stations, so the lines have to run from the last point before
    // it to the next one after it.
    const track = flightTrack(detailsWith({ a: landed }, { a: [reported(-110)], b: [reported(-90)] }, { SEA, BOS } as typeof stations));
    expect(track.stations).toEqual([SEA, BOS]);
    expect(longitudes(track.flightPositions)).toEqual([-120, -110, -90]);
    expect(track.plannedRoute).toEqual([[-120, 40], [-110, 41], [-70, 40]]); // prettier-ignore
  });
});

/**
 * The UTC date of 48 hours ago: the first ten characters of an ISO time are its date.
 */
const day = new Date(Date.now() - 2 * 86_400_000).toISOString().slice(0, 10);

/**
 * Returns functions that look at the page when called, so text gives the current state even after
 * a navigation. press throws if no button has exactly that name.
 */
async function open(query: string, component: Type<unknown> = FlightStatusDetailsBody) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '', component }]),
      ...[AnalyticsService, NotificationService].map((provide) => ({ provide, useValue: {} })),
      { provide: MAP_LIBRARY, useValue: () => Promise.reject(new Error('No map')) },
    ],
  });
  // The details wait for the session to be ready, so the token has to be in the store before the
  // route is created.
  TestBed.inject(StoreService).tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  const harness = await RouterTestingHarness.create(`/?date=${day}&${query}`);
  const text = () => shownText(harness.routeNativeElement!);
  const press = (name: string) =>
    [...harness.routeNativeElement!.querySelectorAll('button')].find((button) => button.textContent.trim() === name)!.click();
  return { airline, harness, text, press };
}

it('returns a flight even if its station names, standby list and route can’t be read', async () => {
  const { airline, text } = await open('origin=BOS&destination=DCA&flightNumber=Q3101');
  await vi.waitFor(() => expect(text()).toContain('Boston'));
  // The failures are set after the page has shown the flight, so that they meet the separate call
  // of getDetails below.
  for (const operation of ['stationInformation', 'standbyList']) await airline.trouble({ operation, status: 500 });
  await airline.trouble({ operation: 'public/flight-route', status: 500 });
  const details = await firstValueFrom(TestBed.inject(FlightStatusDetailsService).getDetails());
  // The leg key comes from the test airline, so it is taken from the result. A failed list still
  // has its key, with null as its value.
  const [legKey] = Object.keys(details.standbyLists);
  expect(details).toMatchObject({
    stationInformation: {},
    standbyLists: { [legKey!]: null },
    flightPositions: { [legKey!]: [] },
    plannedRoutes: { [legKey!]: [] },
  });
  // Null has to appear as Not available; an empty list would read 0 Passengers.
  expect(flightView(details, Date.now())!.standby).toMatchObject([{ guests: [], count: 'Not available' }]);
});

it('opens the seat map once, however often its button is pressed', async () => {
  const { text, press } = await open('origin=BOS&destination=DCA&flightNumber=Q3101');
  const openDialog = vi.spyOn(TestBed.inject(DialogService), 'open').mockReturnValue({} as never);
  await vi.waitFor(() => expect(text()).toContain('View Seat Map'));
  press('View Seat Map');
  // The second press follows in the same turn, before an answer to the first can arrive.
  press('View Seat Map');
  await vi.waitFor(() => expect(openDialog).toHaveBeenCalled());
  // Lets waiting work run first, so that a second dialog opening slightly later would still be
  // counted.
  await new Promise((resolve) => setTimeout(resolve));
  expect(openDialog).toHaveBeenCalledOnce();
});

it('keeps a flight’s details when a refresh fails, but never those of another flight', async () => {
  const { airline, harness, text, press } = await open('origin=BOS&destination=DCA&flightNumber=101');
  await vi.waitFor(() => expect(text()).toMatch(/BOS DCA Q3101 .* Arrived .*Refresh now/));
  const failed = 'Unable to load flight information. Please try again.';
  // Two failures are needed: one for the refresh and one for the read of flight 103.
  await airline.trouble({ operation: 'tripInformationSimplev2', status: 500, times: 2 });
  press('Refresh now');
  await vi.waitFor(() => expect(text()).toContain(failed));
  // The message appears together with the details that were already shown.
  expect(text()).toContain('Q3101');
  await harness.navigateByUrl(`/?date=${day}&origin=BOS&destination=DCA&flightNumber=103`);
  await vi.waitFor(() => expect(text()).toContain(failed));
  // After the navigation the old details would describe the wrong flight, so here the failure has
  // to remove them.
  expect(text()).not.toContain('Q3101');
  await airline.endTrouble();
  press('Try Again');
  await vi.waitFor(() => expect(text()).toContain('Q3103'));
  expect(text()).not.toContain(failed);
});

it('reads the flight again behind the shown details when nobody has asked for it, and keeps them if that fails', async () => {
  const { airline, harness, text } = await open('origin=BOS&destination=DCA&flightNumber=101');
  await vi.waitFor(() => expect(text()).toMatch(/Q3101 .*Refresh now/));
  // The number of reads so far is kept to prove below that another one took place.
  const [shown, reads] = [text(), (await airline.calls('tripInformationSimplev2')).length];
  await airline.trouble({ operation: 'tripInformationSimplev2', status: 500 });
  const body = harness.routeDebugElement!.componentInstance as FlightStatusDetailsBody;
  body.refresh({ isAsked: false });
  await harness.fixture.whenStable();
  // Nothing may change while the read is under way, not even to show that it is loading.
  expect(text()).toBe(shown);
  // Without waiting for this request, the unchanged text afterwards would prove nothing about a
  // failed read.
  await vi.waitFor(async () => expect(await airline.calls('tripInformationSimplev2')).toHaveLength(reads + 1));
  await harness.fixture.whenStable();
  expect(text()).toBe(shown);
});

it('reads the flight again when its page is entered or the app comes back more than a minute later', async () => {
  // Only Date is faked. Real timers keep running, so vi.waitFor and the page's own delays still
  // work.
  vi.useFakeTimers({ toFake: ['Date'] });
  // Opens the whole page instead of its body, because the page is what listens for visits.
  const { airline, harness, text } = await open('origin=BOS&destination=DCA&flightNumber=101', FlightStatusDetailsPage);
  const enter = () => harness.routeNativeElement!.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  const reads = async () => (await airline.calls('tripInformationSimplev2')).length;
  const lastUpdated = () => /Last updated: .* at (.*?M)/.exec(text())?.[1];
  enter();
  await vi.waitFor(() => expect(lastUpdated()).toBeTruthy());
  // The second visit comes right after the first read, so the data is still fresh and the count
  // has to stay at 1.
  enter();
  await harness.fixture.whenStable();
  expect(await reads()).toBe(1);

  // The counts build on each other: one read from the first visit, then one more for each return.
  // The clock is moved forward before the event, since the age is judged when the visit happens.
  for (const [count, comeBack] of [
    [2, () => (vi.setSystemTime(Date.now() + 3_600_000), enter())],
    [3, () => comeBackAfter(60)],
  ] as const) {
    // The page shows the time of its last read, so a changed text means that the new answer has
    // been drawn.
    const before = lastUpdated();
    comeBack();
    await vi.waitFor(() => expect(lastUpdated()).not.toBe(before));
    expect(await reads()).toBe(count);
  }
});
