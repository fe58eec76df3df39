/*
 * Checks what travellers read about changed or cancelled flights, by comparing the text of
 * rendered components. `flight` builds segments with a single leg; `told` puts them in a status
 * result and renders FlightChangesPreview, while `show` splits a journey into its versions and
 * renders a FlightChange for each. The tests share nothing but the constants and builders, and
 * render their own fixtures.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { shownText } from '../../../testing/shown-text';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import type { Designator, Journey } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { LegStatus } from '../../core/model/wire-enums';
import { FlightChange } from './flight-change';
import { FlightChangesPreview } from './flight-changes-preview';
import { versionsOf } from './original-journey';

const { Delayed, Iroped, ScheduleChanged } = SelfServableReason;
const stationInformation = { DEN: { locationName: 'Denver' }, ORD: { locationName: 'Chicago' }, TPA: { locationName: 'Tampa' } } as never;

/**
 * One identifier serves as leg key, segment key and flight reference, so a test can point at a
 * flight by '1' or '2': display times are looked up by leg key, schedule changes by flight
 * reference.
 */
const flight = (identifier: string, designator: Partial<Designator> = {}, status = LegStatus.Normal) => {
  const legs = [aLeg({ legKey: identifier, designator, legInfo: { status, departureTimeVariant: -360, arrivalTimeVariant: -360 } })];
  return aSegment({ segmentKey: identifier, flightReference: identifier, identifier: { carrierCode: 'Q3', identifier }, legs });
};
const toChicago = flight('1', { destination: 'ORD', arrival: '2024-05-01T12:00:00' });
const fromChicago = { origin: 'ORD', departure: '2024-05-01T13:00:00' };

function told(reason: SelfServableReason, status: FlightStatus, segments = [flight('1')], more: Partial<FlightStatusResult> = {}) {
  const journey = aJourney({ segments });
  // The key has to equal the journey key that `aJourney` gives, or the component falls back to the
  // status for the reason.
  const statusPacks = { journey: { status, description: '', statuses: [] } };
  const times = { departureDisplayTimes: {}, arrivalDisplayTimes: {}, actualDepartureDateTimes: {}, actualArrivalDateTimes: {} };
  const result = { journey, statusPacks, delays: {}, early: {}, ...times, ...more } as Partial<FlightStatusResult> as FlightStatusResult;
  // A flight without an entry counts as booked at its current times. This entry moves only the
  // departure, by exactly a day; the old arrival equals the present one, so TPA gets no "Was".
  const flightChanges =
    reason === ScheduleChanged
      ? [{ flightReference: '1', oldDepartureDate: '2024-04-30T10:00:00Z', oldArrivalDate: '2024-05-01T15:20:00Z' }]
      : [];
  const fixture = TestBed.createComponent(FlightChangesPreview, {
    bindings: [
      inputBinding('selfServableReason', () => reason),
      inputBinding('flightStatusResult', () => result),
      inputBinding('flightChanges', () => flightChanges),
      inputBinding('recordLocator', () => 'K7QM2X'),
      inputBinding('stationInformation', () => stationInformation),
    ],
  });
  fixture.detectChanges();
  return shownText(fixture.nativeElement as HTMLElement).replaceAll(' ,', ',');
}

it('tells what has happened to a flight, with its old times only if it leaves', () => {
  expect(told(ScheduleChanged, FlightStatus.Change)).toBe(
    'Schedule Change: 1 day later Flight to TPA, May 1, 2024 Confirmation #K7QM2X DEN 10:00 am Was Apr 30, 10:00 am TPA 3:20 pm',
  );
  // Keyed by leg key. The booked departure stays at 10:00, so the 10:45 estimate makes the preview
  // show both.
  const departureDisplayTimes = { '1': { type: 'Estimated', time: '2024-05-01T10:45:00' } };
  expect(told(Delayed, FlightStatus.Delayed, undefined, { departureDisplayTimes } as never)).toContain('DEN 10:45 am Was 10:00 am');
  // An unknown status falls back to the one for the reason, here cancelled. The lost flight also
  // hides the times, so the heading names both cities.
  expect(told(Iroped, FlightStatus.Unknown, [flight('1', {}, LegStatus.Canceled)])).toBe(
    'Canceled Denver to Tampa, May 1, 2024 Confirmation #K7QM2X',
  );
  expect(told(Iroped, FlightStatus.Cancelled, [toChicago, flight('2', fromChicago, LegStatus.Canceled)])).toBe(
    "Canceled We're sorry, flight Q32 to TPA won't leave. Denver to Tampa, May 1, 2024 Confirmation #K7QM2X",
  );
});

/** Opens both versions of a journey, or the booked one. */
const show = (journey: Journey, info: Parameters<typeof versionsOf>[1]) =>
  versionsOf(journey, info).map(({ heading, isOriginal, ...version }) => {
    const fixture = TestBed.createComponent(FlightChange, {
      bindings: [
        inputBinding('heading', () => heading),
        inputBinding('journey', () => version.journey),
        inputBinding('former', () => version.former),
        inputBinding('originalFlight', () => isOriginal),
        inputBinding('goneFlights', () => version.goneFlights),
        inputBinding('stationInformation', () => stationInformation),
      ],
    });
    fixture.detectChanges();
    return fixture.nativeElement as HTMLElement;
  });

it.each([
  ['is cancelled', Iroped, LegStatus.Canceled],
  ['has new times', ScheduleChanged, LegStatus.Normal],
])('strikes only the second flight if only that one %s', (_, selfServableReason, status) => {
  const journey = aJourney({ segments: [toChicago, flight('2', fromChicago, status)] });
  // These old times equal the present ones, so both rows expect the same struck times. In the
  // second row the flight still counts as gone, because its rebuilt segment is a different object;
  // the first row goes by the leg status instead.
  const flightChanges = [{ flightReference: '2', oldDepartureDate: '2024-05-01T13:00:00Z', oldArrivalDate: '2024-05-01T15:20:00Z' }];
  // A cancelled journey yields one version, a rescheduled one two with the original last.
  const original = show(journey, { selfServableReason, flightChanges }).at(-1)!;
  expect([...original.querySelectorAll('.line-through')].map(({ textContent }) => textContent)).toEqual(['1:00 pm', '3:20 pm']);
});

it('lists the flights of a changed journey as they are now and as they were booked', () => {
  const journey = aJourney({ segments: [toChicago, flight('2', fromChicago)] });
  const flightChanges = [{ flightReference: '1', oldDepartureDate: '2024-05-01T09:00:00Z', oldArrivalDate: '2024-05-01T11:00:00Z' }];
  const texts = show(journey, { selfServableReason: ScheduleChanged, flightChanges }).map(shownText);
  expect(texts[0]).toMatch(
    /^Flight to TPA .*Flight: 1 of 2 · Q31 · May 1, 2024.*DEN 10:00 am ORD 12:00 pm Change planes in Chicago \(ORD\)/,
  );
  // The old heading takes its destination from the first flight, hence ORD. The span ends with the
  // unchanged arrival of the second flight.
  expect(texts[1]).toMatch(/^Original Flight to ORD .*9:00 am - 3:20 pm Flight: 1 of 2 .*DEN 9:00 am ORD 11:00 am.*Flight: 2 of 2/);
});
