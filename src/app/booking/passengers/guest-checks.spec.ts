import { FormControl } from '@angular/forms';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { findGuestAlert } from './guest-checks';

const journeys = [aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure: '2030-04-20T10:00:00' } })] })] })];
const booking = aBooking({ guests: [{}, { passengerTypeCode: 'CHD' }], journeys });
const form = (firstName: string, dateOfBirth: string) => ({ firstName, lastName: 'Kline', dateOfBirth });

it.each([
  ['two guests with the same name before any other problem', form('Ann', '04/20/2012'), form('Ann ', '04/20/2025'), 'duplicateNameAlert'],
  [
    'a child travelling with somebody who turns 18 on that day',
    form('Ann', '04/20/2012'),
    form('Bo', '04/20/2025'),
    'youngTravelerAlertModal',
  ],
  ['no problem if the older guest turned 18 a day earlier', form('Ann', '04/19/2012'), form('ann', '04/20/2025'), undefined],
])('reports %s', (_, first, second, modalName) => {
  expect(findGuestAlert(booking, [first, second])?.modalName).toBe(modalName);
});

it('asks only for name suffixes that the name field accepts', () => {
  const { message } = findGuestAlert(booking, [form('Ann', ''), form('Ann', '')])!;
  const [, ...suffixes] = /suffix such as (\w+), (.+), or (\w+) to/.exec(message)!;
  const refused = suffixes.filter((suffix) =>
    CustomValidators.containsNoNumberOrSpecialCharacterValidator(new FormControl(`Kline ${suffix}`)),
  );
  expect([suffixes.length, refused]).toEqual([3, []]);
});
