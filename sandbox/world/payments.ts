import type { Booking, Payment } from './booking';
import { clock } from './clock';
import type { Member } from './members';
import { priceOf } from './rental-cars';
import { hasService } from './special-services';
import { DAY } from './time';
import { totalsOf } from './totals';

/** One payment that gives money or points back, to where they came from or as a credit for later flights. */
export interface Refund {
  payment: Payment;
  amount: number;
  asCredit: boolean;
}

const isPoints = ({ code }: Payment) => code === 'LP';

const leftOf = (payment: Payment, payments: readonly Payment[]) =>
  payments.reduce((left, each) => (each.refunds === payment.key ? left + each.amount : left), payment.amount);

/** Money goes back to the card for a day after the purchase, and later to who paid for that; to all others as a credit. */
const isRefundable = (booking: Booking) =>
  clock.now() < Date.parse(booking.bookedAt ?? '') + DAY ||
  booking.journeys.some(({ stays }) => stays.some((stay) => hasService(stay, 'OFOP')));

/** What the next commit cancels with a rental company always goes back to the card. */
const ofRentals = ({ rentals = [] }: Booking) =>
  rentals.filter(({ next }) => next === 'cancel').reduce((sum, rental) => sum + priceOf(rental).total, 0);

/**
 * What a booking that has been paid too much gives back: points first, then cards, the oldest payment first. Where the airline is the
 * reason, the traveller has chosen whether money comes back as money.
 */
export function refundsDue(booking: Booking, refundable = isRefundable(booking)): Refund[] {
  const { balance, pointsBalance } = totalsOf(booking);
  const owed = { points: -pointsBalance, money: -balance };
  let asMoney = refundable ? Infinity : ofRentals(booking);
  const given = booking.payments.filter((payment) => !payment.refunds);
  const inOrder = [...given.filter(({ code }) => code.startsWith('L')), ...given.filter(({ code }) => !code.startsWith('L'))];
  return inOrder.flatMap((payment) => {
    const purse = isPoints(payment) ? 'points' : 'money';
    const amount = Math.min(owed[purse], leftOf(payment, booking.payments));
    if (amount <= 0) return [];
    owed[purse] -= amount;
    if (payment.code.startsWith('L')) return [{ payment, amount, asCredit: false }];
    const money = Math.min(amount, asMoney);
    asMoney -= money;
    const parts = [
      { payment, amount: money, asCredit: false },
      { payment, amount: amount - money, asCredit: true },
    ];
    return parts.filter((part) => part.amount > 0);
  });
}

export const newPayment = (payment: Omit<Payment, 'key' | 'createdAt' | 'pending'>): Payment => ({
  ...payment,
  key: crypto.randomUUID(),
  createdAt: clock.iso(),
  pending: true,
});

/** Writes the refunds due, after which nothing is owed. */
export function payBack(booking: Booking, refundable?: boolean): Refund[] {
  const refunds = refundsDue(booking, refundable);
  for (const { payment, amount, asCredit } of refunds) {
    const code = asCredit ? 'CS' : payment.code;
    booking.payments.push(newPayment({ code, amount: -amount, account: payment.account, refunds: payment.key }));
  }
  return refunds;
}

/** Takes what was paid with a member's flight credits and points, and gives back what comes back. A point is a cent. */
export function settleWithMember({ payments, locator }: Booking, { credits, points }: Member) {
  for (const { code, amount, pending } of payments) {
    if (!pending) continue;
    if (code.startsWith('L')) points.earn(-amount, locator ?? null, amount > 0 ? 'Redemption' : 'Adjustment');
    else if (!['CF', 'CS'].includes(code)) continue;
    else if (amount > 0) credits.spend(amount / 100);
    else credits.add(-amount / 100);
  }
}
