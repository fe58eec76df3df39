import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { findGuestAlert } from './guest-checks';

const journeys = [aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure: '2030-04-20T10:00:00' } })] })] })];
const booking = aBooking({ guests: [{}, { passengerTypeCode: 'CHD' }], journeys });
const form = (firstName: string, dateOfBirth: string) => ({ firstName, lastName: 'Kline', dateOfBirth });

it.each([
  ['two guests of one name, before anything else', form('Ann', '04/20/2012'), form('Ann', '04/20/2025'), 'duplicateNameAlert'],
  ['a child with somebody who turns 18 on the day', form('Ann', '04/20/2012'), form('Bo', '04/20/2025'), 'youngTravelerAlertModal'],
  ['a child with somebody a day older', form('Ann', '04/19/2012'), form('ann', '04/20/2025'), undefined],
])('judges %s', (_, first, second, modalName) => {
  expect(findGuestAlert(booking, [first, second])?.modalName).toBe(modalName);
});
