import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { ErrorService } from '../../platform/errors/error-service';
import { errorEntryOf } from '../api/failure';
import { NavApiService } from '../api/nav-api-service';
import { SegmentType } from '../model/flights/flight-status';
import { LegService } from './leg-service';

const status = {
  tripOperationTimes: { departureTimes: { scheduled: '2024-05-01T10:30:00' }, scheduledArrivalTime: '2024-05-01T15:50:00' },
};
const answer = { tripStatusv2: { operationDetails: { ...status, equipmentType: '223' } } };
const information = {
  departureTimeUtc: '2024-05-01T16:30:00.000Z',
  arrivalTimeUtc: '2024-05-01T19:50:00.000Z',
  departureTimeVariant: -360,
  arrivalTimeVariant: -240,
  equipmentType: '223',
};

function start(reply: object) {
  const graph = vi.fn(() => of(reply));
  TestBed.configureTestingModule({
    providers: [
      { provide: NavApiService, useValue: { graph } },
      { provide: ErrorService, useValue: {} },
    ],
  });
  return { graph, legs: TestBed.inject(LegService) };
}

/** A booking with one flight for each kind of segment. */
const bookingOf = (...types: SegmentType[]) =>
  aBooking({
    journeys: [aJourney({ segments: types.map((segmentType, i) => aSegment({ segmentType, legs: [aLeg({ legKey: `leg ${i}` })] })) })],
  });
const { Normal, InterlineOutbound } = SegmentType;

it('reads the schedule of the legs that the airline flies itself', async () => {
  const { graph, legs } = start({ data: answer });
  expect(await firstValueFrom(legs.getLegInformationForBooking(bookingOf(InterlineOutbound, Normal)))).toEqual({ 'leg 1': information });
  expect(graph).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ variables: { legKey0: 'leg 1' } }));
});

it('leaves out only the leg whose status could not be read', async () => {
  const { legs } = start({
    data: { tripInformationStatusv20: null, tripInformationStatusv21: answer },
    errors: [{ message: 'No such leg' }],
  });
  expect(await firstValueFrom(legs.getLegInformationForBooking(bookingOf(Normal, Normal)))).toEqual({ 'leg 1': information });
});

it('fails when no status could be read at all', async () => {
  const { legs } = start({ data: null, errors: [{ message: 'Try again' }] });
  const failure: unknown = await firstValueFrom(legs.getLegInformationForBooking(bookingOf(Normal))).catch((error: unknown) => error);
  expect(errorEntryOf(failure).message).toBe('Try again');
});

it('sends no request for a booking with only other airlines’ flights', async () => {
  const { graph, legs } = start({});
  expect(await firstValueFrom(legs.getLegInformationForBooking(bookingOf(InterlineOutbound)))).toEqual({});
  expect(graph).not.toHaveBeenCalled();
});
