import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { User } from '../../core/model/account';
import { buildCarAvailabilityRequestFromBooking, buildCarAvailabilityRequestFromOrder, withTimes } from './car-request';

const journey = (designator: object) => aJourney({ segments: [aSegment({ legs: [aLeg({ designator })] })] });

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each([
    ['2025-03-02T10:05:00', '2025-03-09T18:20:00', '2025-03-02T10:30:00', '2025-03-09T17:00:00'],
    ['2025-03-02T10:20:00', '2025-03-09T18:45:00', '2025-03-02T11:00:00', '2025-03-09T17:30:00'],
    ['2025-03-02T10:40:00', '2025-03-09T19:00:00', '2025-03-02T11:00:00', '2025-03-09T18:00:00'],
    ['2025-03-02T14:10:00', undefined, '2025-03-02T14:30:00', '2025-03-05T14:30:00'],
    // New York's clocks skip an hour after the landing.
    ['2025-03-09T01:50:00', undefined, '2025-03-09T02:30:00', '2025-03-12T02:30:00'],
    ['2025-12-31T23:20:00', undefined, '2026-01-01T00:00:00', '2026-01-04T00:00:00'],
  ])('offers a traveller who lands at %s and flies back at %s a car from %s to %s', (arrival, departure, pickUp, dropOff) => {
    const journeys = [journey({ arrival }), ...(departure ? [journey({ departure })] : [])];
    const child = { passengerTypeCode: 'CHD', name: { first: 'Cleo' } };
    const adult = { passengerTypeCode: 'ADT', name: { first: 'Ada', last: 'Kline' }, info: { dateOfBirth: '1990-04-01' } };
    const user = { profile: { emails: [{ address: 'ada@example.com' }] } } as User;
    const [request] = buildCarAvailabilityRequestFromBooking(aBooking({ journeys, guests: [child, adult] }), null, user).requestList;
    expect(request.locationAvailabilityList).toEqual([
      { locationCode: 'TPA', usageDate: pickUp, isTimeSet: true },
      { locationCode: 'TPA', usageDate: dropOff, isTimeSet: true },
    ]);
    expect(request.participantAvailabilityList).toMatchObject([{ firstName: 'Ada', emailAddress: 'ada@example.com', primaryFlag: true }]);
  });
});

it('offers a car for when the late flight is expected', () => {
  const status = { arrivalDisplayTimes: { leg: { type: 'Estimated' as const, time: '2025-03-02T15:22:00' } } };
  const late = aBooking({ journeys: [journey({ arrival: '2025-03-02T12:07:00' })] });
  const [request] = buildCarAvailabilityRequestFromBooking(late, status).requestList;
  expect(request.locationAvailabilityList.map(({ usageDate }) => usageDate)).toEqual(['2025-03-02T16:00:00', '2025-03-05T16:00:00']);
});

it('searches for the order’s car at its exact times, and for other times at the same place', () => {
  const order = buildCarAvailabilityRequestFromOrder({
    orderItemLocationList: [
      { locationCode: 'SAN', usageDate: '2025-03-02T10:07:00' },
      { locationCode: 'LAX', usageDate: '2025-03-04T10:07:00' },
    ],
    orderItemParticipantList: [
      { firstName: 'Ben', isPrimary: false },
      { firstName: 'Ada', isPrimary: true },
    ],
  })!;
  const placesOf = ({ requestList: [{ locationAvailabilityList: places }] }: typeof order) =>
    places.map(({ locationCode, usageDate }) => `${locationCode} ${usageDate}`);
  expect(placesOf(order)).toEqual(['SAN 2025-03-02T10:07:00', 'SAN 2025-03-04T10:07:00']);
  expect(order.requestList[0].participantAvailabilityList).toMatchObject([
    { participantSequence: 0, primaryFlag: false },
    { participantSequence: 1, primaryFlag: true },
  ]);
  expect(placesOf(withTimes(order, 'soon', 'later'))).toEqual(['SAN soon', 'SAN later']);
  expect(buildCarAvailabilityRequestFromOrder(undefined)).toBeUndefined();
});
