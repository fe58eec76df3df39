/*
 * Compares one booking, with two guests and an open balance of 120, with copies of it in which one
 * field is replaced, and expects either no news or the general message that the trip has changed.
 */
import { aBooking } from '../../../testing/bookings';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { AddOnStatus, AddOnType } from '../../core/model/wire-enums';
import { newsOfTrip } from './news-of-trip';

const infant = { name: { first: 'Mia', last: 'Sato' } };
const shown = aBooking({ guests: [{ passengerKey: 'hana' }, { passengerKey: 'ken' }], breakdown: { balanceDue: 120 } });
const [hana, ken] = shown.passengers;

// The first case gives no news because the guests' keys are sorted before they are compared.
it.each([
  ['nothing, if the guests are in another order', { passengers: [ken!, hana!] }, ''],
  ['that a guest was removed', { passengers: [hana!] }, TRIP_CHANGED],
  ['that a guest has a lap infant', { passengers: [{ value: { ...hana!.value, infant } }, ken!] }, TRIP_CHANGED],
  ['that somebody has paid, because a trip that isn’t paid is canceled without a refund', { breakdown: { balanceDue: 0 } }, TRIP_CHANGED],
  [
    'that there is a car, which is canceled with the flights',
    { addOns: [{ value: { type: AddOnType.Car, status: AddOnStatus.Active } }] },
    TRIP_CHANGED,
  ],
])('tells %s', (_, change, told) => {
  // Whatever a case doesn't replace is identical on both sides, so the replaced field alone
  // decides the result.
  expect(newsOfTrip(shown, { ...shown, ...change })).toBe(told);
});
