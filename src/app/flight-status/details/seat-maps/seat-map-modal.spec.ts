/*
 * Opens the seat map dialog through `DialogService`, with a stubbed details service, and checks
 * what the traveller can read and press. `open` takes a queue of answers, so a test scripts a
 * failure followed by a success by passing two observables. The text is awaited with `vi.waitFor`,
 * and the button names are read once it has arrived.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { of, throwError } from 'rxjs';
import { aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aSeatMap } from '../../../../testing/seat-maps';
import { shownText } from '../../../../testing/shown-text';
import type { FlightStatusResult } from '../../../core/model/flights/flight-status';
import type { SeatMap } from '../../../core/seats/seat-map';
import { DialogService } from '../../../ui/modal/dialog-service';
import { FlightStatusDetailsService } from '../flight-status-details-service';
import { SeatMapModal } from './seat-map-modal';

const cabin = aSeatMap({ rows: [{ count: 2, columns: [1, 3, 7, 9] }] }).seatMap;
/**
 * Gives the same cabin another route, so the station codes are what tells the maps apart.
 */
const seatMap = (departureStation: string, arrivalStation: string): SeatMap => ({
  ...cabin,
  seatmapReference: departureStation + arrivalStation,
  departureStation,
  arrivalStation,
});

async function open(answers: Observable<(SeatMap | undefined)[]>[]) {
  // Each request takes the next answer from the queue. One request too many would get undefined
  // instead of an observable, so a test must pass an answer for every load it causes.
  const getSeatMaps = vi.fn<FlightStatusDetailsService['getSeatMaps']>(() => answers.shift()!);
  TestBed.configureTestingModule({ providers: [{ provide: FlightStatusDetailsService, useValue: { getSeatMaps } }] });
  const journey = aJourney({ segments: [aSegment({ legs: [aLeg({ legKey: 'a' }), aLeg({ legKey: 'b' })] })] });
  const stationInformation = { SEA: { iataStationCode: 'SEA', stationName: 'Seattle-Tacoma', locationName: 'Seattle' } };
  const data = { flightStatusResult: { journey } as FlightStatusResult, stationInformation };
  const { overlayElement } = TestBed.inject(DialogService).open(SeatMapModal, { data }).overlayRef;
  const text = () => shownText(overlayElement);
  await TestBed.inject(ApplicationRef).whenStable();
  const names = () => {
    // Buttons inside the cabin view are left out, so that the names are those of the dialog's own
    // controls. An `aria-label` takes precedence over the text.
    const buttons = [...overlayElement.querySelectorAll('button')].filter((button) => !button.closest('app-cabin-view'));
    return buttons.map((button) => button.getAttribute('aria-label') ?? shownText(button));
  };
  return { getSeatMaps, overlayElement, text, names };
}

it('lets the traveller move from leg to leg', async () => {
  const { getSeatMaps, text, names } = await open([of([seatMap('SEA', 'DEN'), seatMap('DEN', 'BOS')])]);
  expect(getSeatMaps).toHaveBeenCalledExactlyOnceWith(['a', 'b']);
  await vi.waitFor(() => expect(text()).toMatch(/Seattle-Tacoma \(SEA\) Seattle .*\(DEN\) .*Flight 1 of 2 .*Flight 2 of 2/));
  expect(names()).toEqual(['Close', 'Next seat map', 'Previous seat map']);
});

// The undefined entry is a leg without a map. Once it is dropped, a single map remains and there
// is nothing to move to.
it('shows a single map without buttons to others', async () => {
  const { text, names } = await open([of([undefined, seatMap('DEN', 'BOS')])]);
  await vi.waitFor(() => expect(text()).toContain('(DEN)'));
  expect(text()).not.toContain('Flight 1 of');
  expect(names()).toEqual(['Close']);
});

it.each([
  ['the airline fails', throwError(() => new Error('No answer'))],
  ['there are no maps', of([undefined, undefined])],
])('shows an error when %s, and tries again', async (_, answer) => {
  // The first answer brings up the error, and the second waits for the click on the button.
  const { overlayElement, text } = await open([answer, of([seatMap('SEA', 'DEN')])]);
  await vi.waitFor(() => expect(text()).toContain('Unable to load seat maps. Please try again.'));
  overlayElement.querySelector<HTMLElement>('app-load-failure button')!.click();
  await vi.waitFor(() => expect(text()).toContain('(SEA) Seattle'));
});
