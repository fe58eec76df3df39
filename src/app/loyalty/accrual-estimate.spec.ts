/*
 * Checks how points used as payment reduce the money that is sent for an estimate. One purchase
 * serves all the cases: its journey costs 150, made up of a fare of 100 and fees of 15, 5 and 30.
 * Points are first scaled to the journey's share of the total, then spent on the fare and the fees
 * in turn.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../testing/bookings';
import type { PassengerFee } from '../core/model/booking/booking';
import { ServiceChargeType } from '../core/model/wire-enums';
import { findBooker, inputFor, totalInputFor } from './accrual-estimate';

/**
 * The charge inside gets a type other than that of its fee, so choosing by fee type works only if
 * the code looks at the fee.
 */
const fee = (type: ServiceChargeType, code: string, amount: number, flightReference = 'flight'): PassengerFee => ({
  type,
  code,
  flightReference,
  serviceCharges: [{ code, type: 'ServiceCharge', amount }],
});

/** A fare of 100 dollars for the guest who made the booking, with a bundle, a seat and a tax, and a bag on another flight. */
function aPurchase(productClass: string, totalAmount = 200) {
  // The fare comes to 110 - 10 = 100. The 9000 are points, not money, and must not be added.
  const fares = [
    {
      productClass,
      passengerFares: [
        {
          serviceCharges: [
            { type: ServiceChargeType.FarePrice, amount: 110 },
            { type: ServiceChargeType.PromotionDiscount, amount: 10 },
            { type: ServiceChargeType.FarePoints, amount: 9000 },
          ],
        },
      ],
    },
  ];
  const journey = aJourney({ segments: [aSegment({ fares, passengerSegment: aboard({}, { bundleCode: 'EZU' }) })] });
  const fees = [
    fee(ServiceChargeType.SeatFee, 'SEAT', 15),
    fee(ServiceChargeType.Tax, 'TAX', 5),
    fee(ServiceChargeType.ServiceBundle, 'EZU', 30),
    fee(ServiceChargeType.SsrFee, 'BAG', 50, 'another flight'),
  ];
  // The first guest has no customer number, so the booker must be found by the number 7 of the
  // contact with code B.
  const booking = aBooking({
    journeys: [journey],
    guests: [{}, { customerNumber: '7', fees }],
    contacts: [{ value: { contactTypeCode: 'B', customerNumber: '7' } }],
    breakdown: { balanceDue: 0, totalAmount },
  });
  return { booking, journey, booker: findBooker(booking)! };
}

/** The money paid for fare, seat, tax and bundle. */
const costs = ({ basePrice, feeList }: ReturnType<typeof inputFor>) => [basePrice, ...feeList.map(({ cost }) => cost)];

// The journey costs 150 of the 200 dollars.
it.each([
  [0, 200, [100, 15, 5, 30]],
  [40, 200, [70, 15, 5, 30]],
  [160, 200, [0, 15, 5, 10]],
  [180, 200, [0, 15, 0, 0]],
  [200, 200, [0, 0, 0, 0]],
  [10, 0, [100, 15, 5, 30]],
])('points worth %d of a total of %d pay for the fare first, then for the fees in their order', (pointsApplied, totalAmount, left) => {
  // Points worth 160 of 200 cover 160 * 150 / 200 = 120 here: 100 for the fare and 20 of the
  // bundle, which leaves 10. A total of 0 must not lead to a division, so nothing is deducted.
  const { booking, journey, booker } = aPurchase('EZ', totalAmount);
  expect(costs(inputFor(booking, journey, booker, { pointsApplied }))).toEqual(left);
  // The deduction must work on copies and leave the booking as it was.
  expect(booker.fees![0]!.serviceCharges![0]!.amount).toBe(15);
});

it.each([
  ['EZ', ['ServiceBundle'], [0, 10]],
  ['EZ', ['SeatFee', 'SsrFee'], [0, 15]],
  ['EZ', [], [0]],
])('for fare class %s and the fee types %s, counts what is left after deducting the points', (productClass, feeTypes, left) => {
  // Points are deducted before the fees are filtered, so the bundle shows 10 and not 30 even when
  // it is asked for alone.
  const { booking, journey, booker } = aPurchase(productClass);
  expect(costs(inputFor(booking, journey, booker, { pointsApplied: 160, feeTypes }))).toEqual(left);
});

it("names the booker's bundle, and none for a No Flex fare", () => {
  const [qira, noFlex] = ['EZ', 'NO'].map((productClass) => {
    const { booking, journey, booker } = aPurchase(productClass);
    return {
      input: totalInputFor(booking, journey, booker, 0),
      fareOnly: inputFor(booking, journey, booker, { pointsApplied: 0, feeTypes: [] }),
    };
  });
  const designator = { origin: 'DEN', destination: 'TPA', originDate: '2024-05-01T10:00:00' };
  expect(qira!.input).toMatchObject({ ...designator, fareType: 'EZ', paxType: 'ADT', serviceBundleCode: 'EZU' });
  expect(noFlex!.input).toMatchObject({ fareType: 'NO', serviceBundleCode: 'NO' });
  // With an empty list of fee types, the fare still counts for a No Flex fare.
  expect(costs(noFlex!.fareOnly)).toEqual([100]);
});
