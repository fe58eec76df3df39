/*
 * Checks what guests are told about a connection on one journey from SEA through DEN to ATL. Small
 * builders supply the two flights and the live times, and a table pairs each combination with its
 * expected text. The builders use a flight's destination as its leg key, so the live times must be
 * keyed by the same codes to be found.
 */
import { aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { LegStatus } from '../wire-enums';
import type { KnownStatus } from './journey-times';
import { lostFlightText } from './lost-flight';

const flight = (identifier: string, from: string, to: string, status = LegStatus.Normal) =>
  aSegment({
    identifier: { carrierCode: 'Q3', identifier },
    legs: [aLeg({ legKey: to, designator: { origin: from, destination: to }, legInfo: { status } })],
  });
/**
 * An omitted status arrives as undefined, which makes the default of `flight` apply, so
 * `toAtlanta()` has two normal flights.
 */
const toAtlanta = (...statuses: LegStatus[]) =>
  aJourney({ segments: [flight('101', 'SEA', 'DEN', statuses[0]), flight('399', 'DEN', 'ATL', statuses[1])] });

const displayed = (time: string) => ({ type: 'Estimated' as const, time: `2024-05-01T${time}:00` });
const landing = (time: string, gateCloses: string, actualDeparture = ''): KnownStatus => ({
  arrivalDisplayTimes: { DEN: displayed(time) },
  gateClosedDisplayTimes: { ATL: displayed(gateCloses) },
  actualDepartureDateTimes: { ATL: actualDeparture },
});

const MISSED = "You'll land too late for flight Q3399 to ATL.";
const { Canceled } = LegStatus;

// A null status means no live data. Once the next flight has left, its departure replaces the
// gate's closing time: landing at 12:24 is too late after 10:00, although the gate was shown
// closing at 12:45.
it.each<[string, ReturnType<typeof toAtlanta>, KnownStatus, string]>([
  ['as booked', toAtlanta(), landing('09:00', '09:45'), ''],
  ['at the minute when the gate closes', toAtlanta(), landing('09:45', '09:45'), ''],
  ['between the closing of the gate and the departure', toAtlanta(), landing('09:50', '09:45'), MISSED],
  ['late, but the next flight has waited', toAtlanta(), landing('09:50', '09:45', '2024-05-01T10:20:00'), ''],
  ['after the next flight has left', toAtlanta(), landing('12:24', '12:45', '2024-05-01T10:00:00'), MISSED],
  ['late, as far as anybody knew before the network was lost', toAtlanta(), null, ''],
  [
    'late, but everything is over',
    toAtlanta(),
    { ...landing('12:24', '09:45'), actualArrivalDateTimes: { ATL: '2024-05-01T13:00:00' } },
    '',
  ],
  [
    'too late for a flight that is cancelled',
    toAtlanta(LegStatus.Normal, Canceled),
    landing('12:24', '09:45'),
    "We're sorry, flight Q3399 to ATL won't leave.",
  ],
  ['nowhere, because the first flight is cancelled', toAtlanta(Canceled), null, "We're sorry, flight Q3101 to DEN won't leave."],
])('tells guests whether they can travel as booked if they land %s', (_, journey, status, text) => {
  expect(lostFlightText(journey, status)).toBe(text);
});

// The booked journey has no cancellation, so Q3101 appears only if the journey inside the status
// takes precedence.
it('knows a cancellation that only the live status reports', () => {
  expect(lostFlightText(toAtlanta(), { journey: toAtlanta(Canceled) })).toContain('Q3101');
});
