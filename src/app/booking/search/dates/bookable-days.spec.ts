/*
 * Checks which flights make a day bookable by giving bookableDays one market with one fare per
 * case. The same cases run in several time zones, because flight times are local to the station
 * and the result must not depend on the browser's zone.
 */
import type { LowFare, LowFareDateMarket } from '../../../core/model/flights/low-fares';
import { bookableDays } from './bookable-days';

/**
 * The arrival is 23:59 on the day of departure, which matches previousArrival for flights on June
 * 10.
 */
const aDay = (departureTime: string, fare: Partial<LowFare> = {}): LowFareDateMarket => ({
  departureDate: `${departureTime.slice(0, 10)}T00:00:00`,
  origin: 'BOS',
  destination: 'SAN',
  lowFares: [
    {
      departureTime,
      arrivalTime: departureTime.replace(/T.*/, 'T23:59:00'),
      availableCount: 1,
      legs: [],
      passengers: { ADT: { type: 'ADT', fareAmount: 90, farePointAmount: 0, taxesAndFeesAmount: 10 } },
      ...fare,
    },
  ],
});
/**
 * Equals the first case's flight in both times. The 21:15 case shares only the arrival, which
 * shows that one equal time isn't enough to exclude a flight.
 */
const previous = { previousDeparture: '2027-06-10T22:15:00', previousArrival: '2027-06-10T23:59:00' };

it.each([
  ['a flight tonight', aDay('2027-06-10T22:15:00'), {}, true],
  ['a flight that has left', aDay('2027-06-10T20:59:00'), {}, false],
  ['a flight without seats', aDay('2027-06-11T08:00:00', { availableCount: 0 }), {}, false],
  ['a flight with too few seats at this price', aDay('2027-06-11T08:00:00'), { paxNeedingSeatsCount: 2 }, false],
  ['a flight without a price', aDay('2027-06-11T08:00:00', { passengers: {} }), {}, false],
  ['the flight being changed', aDay('2027-06-10T22:15:00'), previous, false],
  ['a different flight from the one being changed', aDay('2027-06-10T21:15:00'), previous, true],
  ['a flight in the other direction', { ...aDay('2027-06-11T08:00:00'), origin: 'SAN' }, {}, false],
])('knows whether a day can be booked, in every time zone: %s', (_, day, terms, isBookable) => {
  for (const zone of ['America/Los_Angeles', 'America/New_York', 'Asia/Tokyo']) {
    vi.stubEnv('TZ', zone);
    // The last argument is the current time at the origin, so 20:59 has left and 21:15 hasn't.
    const days = bookableDays([day], 'BOS', { paxNeedingSeatsCount: 1, ...terms }, '2027-06-10T21:00');
    expect(days).toEqual(isBookable ? [day.departureDate.slice(0, 10)] : []);
  }
});
