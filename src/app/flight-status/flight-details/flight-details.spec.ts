/*
 * Renders `FlightDetails` with sample journeys and compares the visible text of the flights' cards
 * with the expected wording. `show` creates the component with the given inputs and a stubbed
 * trips service, waits until it is stable, and returns the texts of that moment along with the
 * live element. Dates are fixed in the tests of schedule and status, but relative to now for the
 * standby list, where the flight's age matters. Seat maps arrive through a `Subject`, so that a
 * test decides when loading ends.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { aSeatMap } from '../../../testing/seat-maps';
import { shownText } from '../../../testing/shown-text';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import type { StandbyGuest } from '../../core/booking/my-trips-documents';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { SeatMap } from '../../core/seats/seat-map';
import { FlightDetails } from './flight-details';

const station = (iataStationCode: string, locationName: string) => ({
  iataStationCode,
  locationName,
  stationName: `${locationName} Airport`,
});
const stationInformation = { DEN: station('DEN', 'Denver'), TPA: station('TPA', 'Tampa'), MIA: station('MIA', 'Miami') };

const identifier = { carrierCode: 'Q3', identifier: '88' };
/**
 * The same clock time serves as local and as UTC time, as if all stations shared one zone.
 * Durations are thus plain differences: 18:00 to 23:30 is 5h 30m.
 */
const leg = (legKey: string, origin: string, destination: string, departure: string, arrival: string) =>
  aLeg({
    legKey,
    designator: { origin, destination, departure, arrival },
    legInfo: { departureTimeUtc: `${departure}Z`, arrivalTimeUtc: `${arrival}Z`, equipmentType: 'E90' },
  });

/** From Denver to Tampa in the evening, and on to Miami after midnight. */
const overnight = aJourney({
  segments: [
    aSegment({ segmentKey: 'first', identifier, legs: [leg('a', 'DEN', 'TPA', '2024-05-01T18:00:00', '2024-05-01T23:30:00')] }),
    aSegment({ segmentKey: 'second', identifier, legs: [leg('b', 'TPA', 'MIA', '2024-05-02T00:45:00', '2024-05-02T02:00:00')] }),
  ],
});

/**
 * `inputs` are spread after the default stations and can replace them. The default mock returns
 * undefined, so a test that expects standby requests must pass its own.
 */
async function show(inputs: Record<string, unknown>, getStandbyList = vi.fn<MyTripsApiService['getStandbyList']>()) {
  TestBed.configureTestingModule({ providers: [{ provide: MyTripsApiService, useValue: { getStandbyList } }] });
  const fixture = TestBed.createComponent(FlightDetails, {
    bindings: Object.entries({ stationInformation, ...inputs }).map(([name, value]) => inputBinding(name, () => value)),
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // These texts are a snapshot; a test that waits for later changes has to query `element`.
  const cards = [...element.querySelectorAll('article')].map(shownText);
  return { element, cards, heading: shownText(element.querySelector('[header-content]')!) };
}

it('shows the schedule of a connection, flight by flight', async () => {
  const { heading, cards } = await show({ journey: overnight });
  // The 8 hours are 5h 30m and 1h 15m in the air plus 1h 15m on the ground in Tampa.
  expect(heading).toBe('Trip Details Wed, May 1, 2024 - Thu, May 2, 2024 8h 0m');
  expect(cards[0]).toMatch(
    /^Q388 Flight 1 of 2 5h 30m DEPARTS Denver Denver Airport \(DEN\) 6:00 pm ARRIVES Tampa Tampa Airport \(TPA\) 11:30 pm Change planes in Tampa \(TPA\) 1h 15m amenities/,
  );
  // Both times fall on May 2, a day after the journey began, hence "Next Day +1" twice.
  expect(cards[1]).toMatch(
    /^Q388 Flight 2 of 2 1h 15m DEPARTS Next Day \+1 Tampa .* 12:45 am ARRIVES Next Day \+1 Miami .* 2:00 am amenities .* aircraft details/,
  );
  expect(cards.join()).not.toMatch(/Was|Gate|standby/);
});

it('shows a station’s code until its name is known', async () => {
  const { cards } = await show({ journey: overnight, stationInformation: {} });
  expect(cards[0]).toMatch(/DEPARTS DEN 6:00 pm ARRIVES TPA 11:30 pm Change planes in TPA 1h 15m/);
});

/**
 * The new departure is 190 minutes after 10:00 pm, so 1:10 am on the next day. That change of date
 * is why the expected texts name both May 1 and May 2. The delay's key is the leg key "a" followed
 * by "departure".
 */
const live: Partial<FlightStatusResult> = {
  statusPacks: { segment: { status: FlightStatus.Delayed, description: '', statuses: [] } },
  delays: { adeparture: { message: '', minutes: 190, displayTimeUTC: '', nextDay: true } },
  departureDisplayTimes: { a: { time: '2024-05-02T01:10:00', type: 'Estimated' } },
  arrivalDisplayTimes: { a: { time: '2024-05-01T23:30:00', type: 'Estimated' } },
  departureDisplayGates: { a: { gate: 'C7', type: 'Actual' } },
};
const nonstop = aJourney({
  segments: [aSegment({ identifier, legs: [leg('a', 'DEN', 'TPA', '2024-05-01T22:00:00', '2024-05-01T23:30:00')] })],
});

it.each([
  [
    false,
    'Delayed DEPARTS Was May 1, 10:00 pm Denver Denver Airport (DEN) May 2, 1:10 am Gate: C7 ARRIVES Tampa Tampa Airport (TPA) 11:30 pm',
  ],
  [true, 'Delayed DEPARTS Was May 1, 10:00 pm Denver Denver Airport (DEN) May 2, 1:10 am ARRIVES Tampa Tampa Airport (TPA) 11:30 pm'],
])('shows a flight’s current status, with hidden gates: %s', async (hideGateInfo, said) => {
  const { heading, cards } = await show({ journey: nonstop, flightStatusResult: live, hideGateInfo });
  expect(heading).toContain('Flight Details Wed, May 1, 2024');
  expect(cards[0]).toContain(said);
});

it('counts the days of a late flight from its new departure', async () => {
  const segments = [aSegment({ identifier, legs: [leg('a', 'DEN', 'TPA', '2024-05-01T23:00:00', '2024-05-02T00:30:00')] })];
  // Counted from the scheduled departure on May 1, this arrival would be on the next day. The
  // flight now leaves on May 2 itself, so "Was" must follow "ARRIVES" directly, with no "Next Day"
  // between them.
  const flightStatusResult = { ...live, arrivalDisplayTimes: { a: { time: '2024-05-02T02:40:00', type: 'Estimated' } } };
  const { cards } = await show({ journey: aJourney({ segments }), flightStatusResult });
  expect(cards[0]).toMatch(/May 2, 1:10 am Gate: C7 ARRIVES Was 12:30 am Tampa .* 2:40 am/);
});

it("shows only the times of a partner's flight", async () => {
  const segments = [{ ...nonstop.segments[0]!, identifier: { carrierCode: 'ZZ', identifier: '7' } }];
  const { cards } = await show({ journey: { ...nonstop, segments }, showStandbyList: true });
  // The pattern ends at the arrival time, so nothing may follow it: no amenities, aircraft or
  // standby list, although the last was asked for.
  expect(cards[0]).toMatch(/^ZZ7 Flight 1 of 1 .* 11:30 pm$/);
});

describe('the seat map preview', () => {
  // Two rows of four columns make the 8 checkboxes counted below.
  const { seatMap } = aSeatMap({ rows: [{ count: 2, columns: [1, 3, 7, 9] }] });
  // Opens the preview of both flights before a map has come, so that the waiting state can be
  // seen. A `Subject` doesn't replay: a test must await this before it emits, or the component
  // would miss the value.
  async function openPreview(seatMaps$: Subject<SeatMap[]>) {
    const { element } = await show({ journey: overnight, showSeatMaps: true, seatMaps$ });
    const panels = [...element.querySelectorAll<HTMLElement>('shared-journey-details-expanding-dropdown')];
    const [first, second] = panels.filter((panel) => panel.textContent.includes('preview seat map'));
    first!.querySelector('button')!.click();
    second!.querySelector('button')!.click();
    const isWaiting = () => !!first!.querySelector('[role=progressbar]');
    return { first: first!, second: second!, isWaiting };
  }

  it('appears once the maps have loaded, with a map of its own for each flight', async () => {
    const seatMaps$ = new Subject<SeatMap[]>();
    const { first, second, isWaiting } = await openPreview(seatMaps$);
    expect(isWaiting()).toBe(true);
    seatMaps$.next([{ ...seatMap, departureStation: 'DEN', arrivalStation: 'TPA' }]);
    await vi.waitFor(() => expect(first.querySelectorAll('[role=checkbox]')).toHaveLength(8));
    expect(first.textContent).not.toContain('$');
    // The list has no map from TPA to MIA, and the first flight's map must not take its place.
    expect(second.textContent).toContain('Seat map not available for this flight.');
  });

  it('says so when there are no maps', async () => {
    const seatMaps$ = new Subject<SeatMap[]>();
    const { first } = await openPreview(seatMaps$);
    seatMaps$.error(new Error('No maps'));
    await vi.waitFor(() => expect(first.textContent).toContain('Seat map not available for this flight.'));
  });
});

describe('the standby list', () => {
  const daysAgo = (days: number) => {
    // The extra minute puts the departure just past the given number of days. `slice` cuts off the
    // fraction and the Z, which leaves a time such as 2024-05-01T18:00:00.
    const departure = new Date(Date.now() - days * 86_400_000 - 60_000).toISOString().slice(0, 19);
    const legs = [leg('a', 'DEN', 'TPA', departure, departure), leg('b', 'TPA', 'MIA', departure, departure)];
    return aJourney({ segments: [aSegment({ identifier, legs })] });
  };

  it('lists the standby guests of each leg, and who has a seat', async () => {
    // The departure has lost its zone, so the test must run on UTC for a local reading to give the
    // same moment.
    vi.stubEnv('TZ', 'UTC');
    const list: StandbyGuest[] = [
      { first: 'Ada', last: 'Moss', seat: '14C', checkedIn: true },
      { first: 'Wei', last: 'Tan', seat: null, checkedIn: true },
      { first: 'Jonas', last: 'Reyes', seat: null, checkedIn: false },
    ];
    // The second leg's request fails, to show that "Not available" stays with that leg while the
    // guests of the first are still listed.
    const ask = vi.fn<MyTripsApiService['getStandbyList']>((legKey) =>
      legKey === 'a' ? of({ data: { standbyList: { list } } }) : throwError(() => new Error('No list')),
    );
    const { cards } = await show({ journey: daysAgo(7), showStandbyList: true }, ask);
    expect(cards[0]).toContain(
      'standby list DEN - TPA Name Checked In / Seat Moss/Ada 14C Tan/Wei Checked in Reyes/Jonas TPA - MIA Name Checked In / Seat Not available',
    );
  });

  // Each row breaks one condition: the first flight is too old, at 8 days against the 7 that are
  // accepted above, and the second has its list switched off.
  it.each([
    [8, true],
    [0, false],
  ])('isn’t requested %d days after the flight when `showStandbyList` is %s', async (days, showStandbyList) => {
    vi.stubEnv('TZ', 'UTC');
    const ask = vi.fn<MyTripsApiService['getStandbyList']>();
    const { cards } = await show({ journey: daysAgo(days), showStandbyList }, ask);
    expect(cards[0]).not.toContain('standby');
    expect(ask).not.toHaveBeenCalled();
  });
});
