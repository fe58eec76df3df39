/*
 * Checks which times cardTimes picks for a flight, when it adds the former ones and when it marks
 * another day. The table's rows use a helper that builds a flight with one leg and shortens the
 * outcome to strings; the last test builds its own flight just after midnight.
 */
import { aLeg, aSegment } from '../../../testing/bookings';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { cardTimes } from './card-times';

const at = (time: string) => `2024-03-02T${time}:00`;
const shown = (time: string) => ({ leg: { time: at(time), type: 'Estimated' } });

/** A flight scheduled from 10:00 to 12:00, with boarding half an hour before. */
function timesOf(status: FlightStatus, departure: string, arrival: string, boarding: string, hasLeft = false) {
  // The segment's key finds the status and the leg's key finds the times, so both must match the
  // keys used in the result below.
  const segment = aSegment({ segmentKey: 'flight', legs: [aLeg({ legKey: 'leg' })] });
  // Holds just the fields that cardTimes reads, hence the casts. An empty actual departure counts
  // as not having left.
  const result = {
    statusPacks: { flight: { status, description: '', statuses: [] } },
    scheduledDepartureDateTimes: { leg: at('10:00') },
    scheduledArrivalDateTimes: { leg: at('12:00') },
    actualDepartureDateTimes: { leg: hasLeft ? at(departure) : '' },
    boardingDisplayTimes: shown(boarding),
    departureDisplayTimes: shown(departure),
    arrivalDisplayTimes: shown(arrival),
  } as Partial<FlightStatusResult> as FlightStatusResult;
  // Characters 11 to 15 of 2024-03-02T10:45:00 are 10:45.
  const hour = (time: string | undefined) => time?.slice(11, 16);
  return cardTimes(segment, result).map(({ label, time, former }) => [label, hour(time), hour(former)].filter(Boolean).join(' '));
}

// The late flight leaves at 10:45 instead of 10:00, so boarding at 10:15 is moved back by the same
// 45 minutes to give 09:30. The cancelled one has the same times but no former ones. An early
// landing, 11:50 instead of 12:00, still shows the planned time.
it.each([
  ['on time', timesOf(FlightStatus.OnTime, '10:00', '12:00', '09:30'), ['BOARDING 09:30', 'DEPARTURE 10:00']],
  ['late', timesOf(FlightStatus.Delayed, '10:45', '12:40', '10:15'), ['BOARDING 10:15 09:30', 'DEPARTURE 10:45 10:00']],
  ['cancelled', timesOf(FlightStatus.Cancelled, '10:45', '12:40', '10:15'), ['BOARDING 10:15', 'DEPARTURE 10:45']],
  ['in the air', timesOf(FlightStatus.InProgress, '10:05', '11:50', '09:30', true), ['DEPARTURE 10:05', 'ARRIVAL 11:50 12:00']],
])('shows the times that matter for a flight that is %s, with the former ones', (_, times, expected) => {
  expect(times).toEqual(expected);
});

it('marks the boarding on the evening before the flight', () => {
  const designator = { origin: 'LAS', destination: 'DEN', departure: '2024-03-02T00:25:00', arrival: '2024-03-02T03:00:00' };
  const segment = aSegment({ designator, legs: [aLeg({ legKey: 'leg' })] });
  // Without scheduled departures there is no delay to work out, which leaves only the day to test.
  const result = {
    statusPacks: {},
    actualDepartureDateTimes: {},
    scheduledDepartureDateTimes: {},
    boardingDisplayTimes: { leg: { time: '2024-03-01T23:55:00', type: 'Estimated' } },
    departureDisplayTimes: { leg: { time: designator.departure, type: 'Estimated' } },
  } as Partial<FlightStatusResult> as FlightStatusResult;
  expect(cardTimes(segment, result).map(({ label, isOtherDay }) => [label, isOtherDay])).toEqual([
    ['BOARDING', true],
    ['DEPARTURE', false],
  ]);
});
