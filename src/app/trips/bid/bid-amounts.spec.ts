import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { ServiceChargeType } from '../../core/model/wire-enums';
import { baseBid, compensationOptions } from './bid-amounts';

it.each([
  [187.45, [0.5, 1, 1.5], [100, 190, 290]],
  [123.45, [1, 1.5], [130, 190]],
  [150, [1], [150]],
  [100, [1.1], [110]],
  [0, [1, 2], []],
])('offers multiples of a seat’s price of $%d, rounded up to full tens: %j', (base, multipliers, offered) => {
  expect(compensationOptions(base, multipliers)).toEqual(offered);
});

it('counts each guest’s price for the flight without extras, and for a single segment only its share', () => {
  const charge = (amount: number) => [{ amount, type: ServiceChargeType.FarePrice }];
  const fares = (amount: number) => [{ passengerFares: [{ passengerType: 'ADT', serviceCharges: charge(amount) }] }];
  const first = aSegment({ segmentKey: 'first', flightReference: 'first', fares: fares(100) });
  const second = aSegment({ segmentKey: 'second', flightReference: 'second', fares: fares(50) });
  const fee = (type: ServiceChargeType, amount: number) => ({
    type,
    flightReference: 'first',
    serviceCharges: [{ amount, type: ServiceChargeType.ServiceCharge }],
  });
  const fees = [fee(ServiceChargeType.ServiceCharge, 40), fee(ServiceChargeType.SeatFee, 60)];
  const journey = aJourney({ segments: [first, second] });
  const booking = aBooking({ journeys: [journey], guests: [{ fees }, {}] });
  expect([journey, second].map((flight) => baseBid(booking, flight))).toEqual([170, 50]);
});
