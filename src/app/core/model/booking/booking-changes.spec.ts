import { aBooking } from '../../../../testing/bookings';
import { ServiceChargeType } from '../wire-enums';
import type { ServiceCharge } from './booking';
import { bookingChanges, computeChargeDifferences } from './booking-changes';

const seat = (amount: number, type = ServiceChargeType.SeatFee): ServiceCharge => ({ amount, type, code: 'SEAT' });
const waived = (amount: number): ServiceCharge => ({ ...seat(amount), detail: 'Fee OR' });
const { Discount } = ServiceChargeType;

it.each<[string, ServiceCharge[] | null, ServiceCharge[] | null, string[]]>([
  ['the same charges in another order', [seat(10), seat(20)], [seat(20), seat(10)], []],
  ['a second seat at the price of the first', [seat(10), seat(10)], [seat(10)], ['add 10']],
  ['one seat exchanged for another', [seat(25)], [seat(10)], ['add 25', 'remove 10']],
  ['a discount gained', [seat(10), seat(4, Discount)], [seat(10)], ['remove -4']],
  ['a discount lost', [seat(10)], [seat(10), seat(4, Discount)], ['add 4']],
  ['a fee that an agent waives', [seat(10), waived(10)], [seat(10)], ['remove -10']],
  ['a seat given up whose fee was waived', null, [seat(10), waived(-10)], ['remove 10', 'add 10']],
  ['all seats given up', null, [seat(10)], ['remove 10']],
])('lists the changes for %s', (_, current, earlier, changes) => {
  expect(computeChargeDifferences('seat', current, earlier).map(({ action, amount }) => `${action} ${amount}`)).toEqual(changes);
});

describe('a refundable booking', () => {
  const withCharges = (...charges: number[]) =>
    aBooking({
      guests: [
        {
          fees: [
            {
              code: 'OFR',
              serviceCharges: [
                { amount: 30.1, type: ServiceChargeType.ServiceCharge },
                { amount: 10.2, type: Discount },
              ],
            },
          ],
        },
      ],
      breakdown: { balanceDue: 0, passengerTotals: { specialServices: { charges: charges.map((amount) => ({ amount, code: 'OFR' })) } } },
    });

  it('reports price and discount as one amount', () => {
    expect(bookingChanges(withCharges(), withCharges(30.1, 10.2))).toEqual([
      { resource: 'ssr', action: 'remove', amount: 19.9, code: 'OFR' },
    ]);
  });

  it('reports the plain price without a discount', () => {
    const earlier = { ...withCharges(30.1), passengers: [] };
    expect(bookingChanges(withCharges(), earlier)).toEqual([{ resource: 'ssr', action: 'remove', amount: 30.1, code: 'OFR' }]);
  });
});
