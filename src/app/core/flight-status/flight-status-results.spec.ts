import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Journey, Leg } from '../model/booking/booking';
import type { LegStatuses, TripOperationTimes, TripStatus } from '../model/flights/flight-status';
import { FlightStatus, SegmentType } from '../model/flights/flight-status';
import { LegStatus } from '../model/wire-enums';
import { buildFlightStatusResults, initFlightStatusResults } from './flight-status-results';

const { OnTime, Delayed, Early, Cancelled, Past, InProgress, Change, Unknown } = FlightStatus;

/** A live status of the leg from Denver, 10:00 (16:00 UTC), to Tampa, 15:20 (19:20 UTC). */
const aStatus = (times: TripOperationTimes = {}, details: TripStatus['operationDetails'] = {}): TripStatus => ({
  operationDetails: { status: LegStatus.Normal, tripOperationTimes: times, ...details },
});

/** The journey's own status at the given time on May 1, 2024. */
function judge(time: string, journey: Journey, statuses: LegStatuses, scheduleChanges = [] as { flightReference: string }[]) {
  const now = Date.parse(`2024-05-01T${time}Z`);
  const [result] = buildFlightStatusResults(initFlightStatusResults([journey]), statuses, scheduleChanges, now);
  const { status, description, statuses: lines } = result!.statusPacks['journey']!;
  const told = lines.map(({ statusLabel, statusDescription }) => `${statusLabel} ${statusDescription}`);
  return { result: result!, status, description, told };
}

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each<[string, string, TripOperationTimes, FlightStatus, string[], string]>([
    ['three hours before it leaves', '13:00', {}, OnTime, [], ''],
    ['past its departure time, without a report that it has left', '16:10', {}, OnTime, [], ''],
    ['in the air', '17:00', { offBlockTime: '2024-05-01T10:00:00', airborneTime: '2024-05-01T10:12:00' }, InProgress, [], 'In the Air'],
    [
      'that will leave 25 minutes late',
      '16:10',
      { departureTimes: { estimated: '2024-05-01T10:25:00' } },
      Delayed,
      ['Delayed: Flight to TPA departs at 10:25 am'],
      '',
    ],
    [
      'that will leave on the next day',
      '16:10',
      { departureTimes: { estimated: '2024-05-02T01:15:00' } },
      Delayed,
      ['Delayed: Flight to TPA departs at May 2, 1:15 am'],
      '',
    ],
    [
      'that has left and will arrive late',
      '17:00',
      { offBlockTime: '2024-05-01T10:01:00', onBlockTimes: { estimated: '2024-05-01T15:40:00' } },
      Delayed,
      ['Delayed: Flight to TPA arrives at 3:40 pm'],
      'Departed from Gate',
    ],
    [
      'that will leave late and arrive early',
      '15:00',
      { departureTimes: { estimated: '2024-05-01T10:05:00' }, onBlockTimes: { estimated: '2024-05-01T15:10:00' } },
      Early,
      ['Delayed: Flight to TPA departs at 10:05 am', 'Early: Flight to TPA arrives at 3:10 pm'],
      '',
    ],
    ['that has arrived late', '19:45', { onBlockTimes: { actual: '2024-05-01T15:40:00' } }, Past, [], 'Arrived'],
  ])('determines the status of a flight %s', (_, time, times, status, told, description) => {
    expect(judge(time, aJourney(), { leg: aStatus(times) })).toMatchObject({ status, told, description });
  });

  it('records by how many minutes a time differs, and whether that moves it to another day', () => {
    const late = judge('15:00', aJourney(), { leg: aStatus({ departureTimes: { estimated: '2024-05-02T01:15:00' } }) }).result;
    expect(late.delays).toEqual({
      legdeparture: {
        message: 'Flight to TPA departs at May 2, 1:15 am',
        minutes: 915,
        displayTimeUTC: '2024-05-02T07:15:00.000Z',
        nextDay: true,
      },
    });
    const pastMidnight = aLeg({ designator: { departure: '2024-05-01T22:00:00', arrival: '2024-05-02T00:05:00' } });
    const early = aStatus({ onBlockTimes: { estimated: '2024-05-01T23:55:00' } });
    const { result } = judge('23:00', aJourney({ segments: [aSegment({ legs: [pastMidnight] })] }), { leg: early });
    expect(result.early).toMatchObject({ legarrival: { minutes: 10, previousDay: true } });
  });

  it('starts boarding earlier for an international flight, whatever its actual departure', () => {
    const times = { departureTimes: { estimated: '2024-05-01T10:10:00' }, offBlockTime: '2024-05-01T10:30:00' };
    const { result } = judge('17:00', aJourney({ segments: [aSegment({ international: true })] }), { leg: aStatus(times) });
    expect(result.boardingDisplayTimes).toEqual({ leg: { type: 'Estimated', time: '2024-05-01T09:25:00' } });
    expect(result.gateClosedDisplayTimes).toEqual({ leg: { type: 'Estimated', time: '2024-05-01T09:55:00' } });
    expect(judge('13:00', aJourney(), {}).result.boardingDisplayTimes).toEqual({ leg: { type: 'Scheduled', time: '2024-05-01T09:30:00' } });
  });
});

it('does not predict a status more than a day ahead', () => {
  const nextDay = aLeg({ designator: { departure: '2024-05-02T10:00:00', arrival: '2024-05-02T15:20:00' } });
  expect(judge('10:00', aJourney({ segments: [aSegment({ legs: [nextDay] })] }), {}).status).toBe(Unknown);
});

it.each<[string, SegmentType, LegStatuses, FlightStatus]>([
  ['the airline’s own flight without a status', SegmentType.Normal, {}, Unknown],
  ['the airline’s own flight with an empty status', SegmentType.Normal, { leg: { operationDetails: null } }, Unknown],
  ['the airline’s own flight with a status', SegmentType.Normal, { leg: aStatus() }, OnTime],
  // Other airlines' flights never have one.
  ['another airline’s flight', SegmentType.CodeShareMarketing, {}, OnTime],
])('calls a flight on time only if that is known: %s', (_, segmentType, statuses, status) => {
  expect(judge('13:00', aJourney({ segments: [aSegment({ segmentType })] }), statuses).status).toBe(status);
});

describe('a journey of two flights', () => {
  const onward: Partial<Leg> = {
    legKey: 'onward',
    designator: { origin: 'TPA', destination: 'MIA', departure: '2024-05-01T17:00:00', arrival: '2024-05-01T18:00:00' },
    legInfo: { departureTimeVariant: -240, arrivalTimeVariant: -240 },
  };
  const segments = [
    aSegment({ identifier: { carrierCode: 'Q3', identifier: '12' } }),
    aSegment({ segmentKey: 'second', flightReference: 'onward flight', legs: [aLeg(onward)] }),
  ];
  const late = aStatus({ departureTimes: { estimated: '2024-05-01T10:25:00' } });
  const cancelled = aStatus({}, { status: LegStatus.Canceled });

  it('says where a delayed later flight leaves from, because the trip itself begins on time', () => {
    const { told } = judge('13:00', aJourney({ segments }), {
      leg: aStatus(),
      onward: aStatus({ departureTimes: { estimated: '2024-05-01T18:10:00' }, onBlockTimes: { estimated: '2024-05-01T19:10:00' } }),
    });
    expect(told).toEqual(['Delayed: Flight from TPA to MIA departs at 6:10 pm', 'Delayed: Flight to MIA arrives at 7:10 pm']);
  });

  it('keeps the status of a schedule change unless a flight is cancelled', () => {
    const change = [{ flightReference: 'onward flight' }];
    const changed = judge('13:00', aJourney({ segments }), { leg: late }, change);
    expect(changed.status).toBe(Change);
    expect(changed.told).toEqual(['Delayed: Flight to TPA departs at 10:25 am', 'Schedule Change: TPA (5:00 PM) to MIA (6:00 PM)']);
    expect(changed.result.statusPacks).toMatchObject({
      segment: { status: Delayed },
      second: { status: Change },
      onward: { status: OnTime },
    });
    expect(judge('13:00', aJourney({ segments }), { leg: cancelled }, change).status).toBe(Cancelled);
    expect(judge('23:00', aJourney({ segments }), { leg: cancelled }).status).toBe(Cancelled);
  });

  it('names the new day when a flight moves to another one', () => {
    const change = { flightReference: 'onward flight', oldDepartureDate: '2024-04-30T17:00:00', oldArrivalDate: '2024-05-01T00:10:00' };
    expect(judge('13:00', aJourney({ segments }), {}, [change]).told).toEqual(['Schedule Change: TPA (May 1, 5:00 PM) to MIA (6:00 PM)']);
  });

  it('names the flight that the description is about', () => {
    const { result, description } = judge('17:00', aJourney({ segments }), { leg: aStatus({ airborneTime: '2024-05-01T10:12:00' }) });
    expect(description).toBe('Q312 to TPA - In the Air');
    expect(result.statusPacks['segment']!.description).toBe('In the Air');
  });
});

it('lists each notice once when journey and segment share a key', () => {
  const journey = aJourney({ segments: [aSegment({ segmentKey: 'journey' })] });
  expect(judge('13:00', journey, { leg: aStatus({ departureTimes: { estimated: '2024-05-01T10:25:00' } }) }).told).toHaveLength(1);
});

it('keeps a booked cancellation when the live status is missing', () => {
  const leg = aLeg({ legInfo: { status: LegStatus.Canceled } });
  expect(judge('13:00', aJourney({ segments: [aSegment({ legs: [leg] })] }), {}).status).toBe(Cancelled);
});

it('includes the type of the aircraft', () => {
  const { result } = judge('13:00', aJourney(), { leg: aStatus({}, { equipmentType: '223', equipmentTypeSuffix: '140' }) });
  expect(result.journey.segments[0]!.legs[0]!.legInfo).toMatchObject({ equipmentType: '223', equipmentTypeSuffix: '140' });
});

it('does not change the booking, and returns the same result when built again from its stored form', () => {
  const leg = aLeg({ legInfo: { departureTimeUtc: '2024-05-01T16:00:00.000Z', arrivalTimeUtc: '2024-05-01T19:20:00.000Z' } });
  const journey = aJourney({ segments: [aSegment({ legs: [leg, aLeg({ legKey: 'partner', legInfo: null })] })] });
  const before = structuredClone(journey);
  const statuses = { leg: aStatus({ departureTimes: { scheduled: '2024-05-01T12:00:00' } }, { equipmentType: '223' }) };
  const stored = JSON.stringify(judge('13:00', journey, statuses).result);
  const anew = judge('13:00', (JSON.parse(stored) as { journey: Journey }).journey, statuses).result;
  expect(JSON.stringify(anew)).toBe(stored);
  expect(journey).toEqual(before);
});
