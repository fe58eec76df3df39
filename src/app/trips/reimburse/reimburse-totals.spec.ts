import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { Payment } from '../../core/model/booking/booking';
import { ServiceChargeType } from '../../core/model/wire-enums';
import { creditOf, getTotals, reimbursedAmounts } from './reimburse-totals';

const paid = (code: string, amount: number): Payment => ({ code, reference: code, amounts: { amount } });

/** A trip for two adults, with the price of each journey for one guest in money and points. */
const thereAndBack = (fares: [money: number, points: number][], payments: Payment[], totalAmount = 0) =>
  aBooking({
    guests: [{}, {}],
    journeys: fares.map(([money, points], i) => {
      const serviceCharges = [
        { type: ServiceChargeType.FarePrice, amount: money },
        { type: ServiceChargeType.FarePoints, amount: points },
      ];
      const segment = aSegment({
        segmentKey: `${i}`,
        flightReference: `${i}`,
        fares: [{ passengerFares: [{ passengerType: 'ADT', serviceCharges }] }],
      });
      return aJourney({ journeyKey: `${i}`, segments: [segment] });
    }),
    payments,
    breakdown: { balanceDue: 0, totalAmount },
  });

it('reimburses the points of every guest', () => {
  const booking = thereAndBack([[0, 10_000]], [paid('LP', 20_000)]);
  expect(getTotals(booking, [true])).toMatchObject({ pointsTotal: 20_000, lpPointsTotal: 20_000, total: 0 });
});

it('divides points used as money among the flights by price, and doesn’t count the car’s price twice', () => {
  const booking = thereAndBack(
    [
      [150, 0],
      [50, 0],
    ],
    [paid('LY', 100), paid('VI', 390)],
    490,
  );
  const car = { summary: { total: 90 } };
  expect(getTotals(booking, [false, true], car)).toMatchObject({
    journeyTotals: [300, 100],
    pointsTotal: 2500,
    lyDollarTotal: 25,
    total: 190,
  });
  expect(getTotals(booking, [true, true], car)).toMatchObject({ pointsTotal: 10_000, lyDollarTotal: 100, total: 490 });
});

it('returns as points what no card has paid, even for the car', () => {
  const fares: [number, number][] = [
    [150, 0],
    [50, 0],
  ];
  const totals = getTotals(thereAndBack(fares, [paid('LY', 440), paid('VI', 50)], 490), [false, true], { summary: { total: 90 } });
  expect(totals).toMatchObject({ total: 190, lyDollarTotal: 140, pointsTotal: 14_000, carRefund: 50 });
  expect(creditOf(totals)).toBe(0);
});

it.each([
  [true, 26_000, 10],
  [false, 20_000, 70],
])('returns the points of a bundle if bundles are priced in points: %s', (bundlesInPoints, pointsTotal, total) => {
  const booking = thereAndBack([[5, 10_000]], [paid('LP', 26_000), paid('VI', 10)], total);
  const bundle = {
    code: 'BZU',
    flightReference: '0',
    serviceCharges: [{ type: ServiceChargeType.ServiceCharge, amount: 30 }],
  };
  booking.passengers.forEach(({ value }) => (value.fees = [bundle]));
  booking.journeys[0]!.segments[0]!.passengerSegment = aboard({ bundleCode: 'BZU' });
  expect(getTotals(booking, [true], undefined, bundlesInPoints)).toMatchObject({ pointsTotal, journeyTotals: [total] });
});

it('excludes points and the car’s price from the credit', () => {
  const booking = thereAndBack([[100, 0]], [paid('LY', 50), paid('VI', 240)], 290);
  const totals = getTotals(booking, [true], { summary: { total: 90 } });
  expect(reimbursedAmounts(booking, totals, 'credit')).toMatchObject({ modalPointsTotal: 5000, modalDollarTotal: 150 });
});

it('calculates the refund for each payment', () => {
  const booking = thereAndBack([[100, 0]], [paid('LY', 50), paid('VI', 150)], 200);
  const refund = reimbursedAmounts(booking, getTotals(booking, [true]), 'refund');
  expect(refund).toMatchObject({ modalPointsTotal: 5000, modalDollarTotal: 150 });
  expect(refund.refundedPayments.map(({ code, amounts }) => [code, amounts?.amount])).toEqual([
    ['LY', 50],
    ['VI', 150],
  ]);
});

it('names the card although the points alone could take the whole refund', () => {
  const fares: [number, number][] = [
    [150, 0],
    [50, 0],
  ];
  const booking = thereAndBack(fares, [paid('LY', 100), paid('VI', 300)], 400);
  const { refundedPayments, modalPointsTotal, modalDollarTotal } = reimbursedAmounts(booking, getTotals(booking, [false, true]), 'refund');
  expect([modalPointsTotal, modalDollarTotal]).toEqual([2500, 75]);
  expect(refundedPayments.map(({ code, amounts }) => [code, amounts?.amount])).toEqual([
    ['LY', 25],
    ['VI', 75],
  ]);
});

it('refunds no points if they paid only for the flight that stays booked', () => {
  const fares: [number, number][] = [
    [0, 10_000],
    [50, 0],
  ];
  const booking = thereAndBack(fares, [paid('LP', 20_000), paid('VI', 100)], 100);
  const { refundedPayments, modalPointsTotal } = reimbursedAmounts(booking, getTotals(booking, [false, true]), 'refund');
  expect([modalPointsTotal, refundedPayments.map(({ code }) => code)]).toEqual([0, ['VI']]);
});

it('takes the fee for turning a cancelled trip into points from the points, and not from the card', () => {
  const booking = thereAndBack([[100, 0]], [paid('LY', 50), paid('VI', 150)], 200);
  booking.passengers[0]!.value.fees = [{ code: 'CTL', serviceCharges: [{ type: ServiceChargeType.Discount, amount: 20 }] }];
  const refund = reimbursedAmounts(booking, getTotals(booking, [true]), 'refund');
  expect([refund.modalPointsTotal, refund.modalDollarTotal]).toEqual([3000, 150]);
  expect(refund.refundedPayments.map(({ amounts }) => amounts?.amount)).toEqual([30, 150]);
});

it.each([
  ['more is still owed than the flight is worth', [paid('VI', 20)], 380, undefined, [0, 0, 0]],
  ['flight credits have paid a part of the car', [paid('VI', 50), paid('CF', 440)], 0, { summary: { total: 90 } }, [140, 50, 190]],
])('promises no negative credit, and no money for flight credits, when %s', (_, payments, balanceDue, car, amounts) => {
  const fares: [number, number][] = [
    [150, 0],
    [50, 0],
  ];
  const booking = thereAndBack(fares, payments);
  booking.breakdown!.balanceDue = balanceDue;
  const totals = getTotals(booking, [false, true], car);
  expect([creditOf(totals), totals.carRefund, totals.total]).toEqual(amounts);
});
