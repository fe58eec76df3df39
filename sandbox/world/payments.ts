import type { Booking, Payment } from './booking';
import { clock } from './clock';
import type { Member } from './members';
import { priceOf } from './rental-cars';
import { refusedCards } from './special-cases';
import { hasService } from './special-services';
import { DAY } from './time';
import { totalsOf } from './totals';

/** A refund of money or points from one payment, to where they came from or as a credit for later flights. */
export interface Refund {
  payment: Payment;
  amount: number;
  asCredit: boolean;
}

/** Why this card can't pay for the booking. Once the flights are booked, their fares can no longer sell out. */
export function refusalOf(account: string, { locator, journeys }: Booking) {
  const refusal = refusedCards[account];
  const isBooked = !!locator && !journeys.some(({ moved }) => moved);
  return isBooked && refusal?.code === 'B13' ? undefined : refusal;
}

const isPoints = ({ code }: Payment) => code === 'LP';

const leftOf = (payment: Payment, payments: readonly Payment[]) =>
  payments.reduce((left, each) => (each.refunds === payment.key ? left + each.amount : left), payment.amount);

/** Within a day of the purchase, or with the refundable option, money goes back to the card. Otherwise it becomes a credit. */
const isRefundable = (booking: Booking) =>
  clock.now() < Date.parse(booking.bookedAt ?? '') + DAY ||
  booking.journeys.some(({ stays }) => stays.some((stay) => hasService(stay, 'OFOP')));

/** The price of rental cars that the next commit cancels always goes back to the card. */
const ofRentals = ({ rentals = [] }: Booking) =>
  rentals.filter(({ next }) => next === 'cancel').reduce((sum, rental) => sum + priceOf(rental).total, 0);

/** The part of the refund that goes back to points used as money: the share of the price that these points had paid, without any car. */
function shareOfPoints(booking: Booking, given: readonly Payment[], owed: number): number {
  const paidWith = (inPoints: boolean) =>
    given
      .filter((payment) => !isPoints(payment) && payment.code.startsWith('L') === inPoints)
      .reduce((sum, payment) => sum + leftOf(payment, booking.payments), 0);
  const [points, others, cars] = [paidWith(true), paidWith(false), ofRentals(booking)];
  const price = points + others - cars;
  return Math.max(price > 0 ? Math.round((points * (owed - cars)) / price) : 0, owed - others);
}

/**
 * The refunds for an overpaid booking: points first, then cards, the oldest payment first. If the airline is the reason, the traveller has
 * chosen between money and a credit, and gets back a share of each.
 */
export function refundsDue(booking: Booking, choosesMoney?: boolean): Refund[] {
  const { balance, pointsBalance } = totalsOf(booking);
  const owed = { points: -pointsBalance, money: -balance };
  let asMoney = (choosesMoney ?? isRefundable(booking)) ? Infinity : ofRentals(booking);
  const given = booking.payments.filter((payment) => !payment.refunds);
  let inPoints = choosesMoney === undefined ? Infinity : shareOfPoints(booking, given, owed.money);
  const inOrder = [...given.filter(({ code }) => code.startsWith('L')), ...given.filter(({ code }) => !code.startsWith('L'))];
  return inOrder.flatMap((payment) => {
    const purse = isPoints(payment) ? 'points' : 'money';
    const isLimited = purse === 'money' && payment.code.startsWith('L');
    const amount = Math.min(owed[purse], leftOf(payment, booking.payments), isLimited ? inPoints : Infinity);
    if (amount <= 0) return [];
    owed[purse] -= amount;
    if (isLimited) inPoints -= amount;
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

/** Adds the refunds due to the booking, which settles its balance. */
export function payBack(booking: Booking, choosesMoney?: boolean): Refund[] {
  const refunds = refundsDue(booking, choosesMoney);
  for (const { payment, amount, asCredit } of refunds) {
    const code = asCredit ? 'CS' : payment.code;
    booking.payments.push(newPayment({ code, amount: -amount, account: payment.account, refunds: payment.key }));
  }
  return refunds;
}

/** Takes new payments from the member's flight credits and points, and returns refunds to them. A point is worth a cent. */
export function settleWithMember({ payments, locator }: Booking, { credits, points }: Member) {
  for (const { code, amount, pending } of payments) {
    if (!pending) continue;
    if (code.startsWith('L')) points.earn(-amount, locator ?? null, amount > 0 ? 'Redemption' : 'Adjustment');
    else if (!['CF', 'CS'].includes(code)) continue;
    else if (amount > 0) credits.spend(amount / 100);
    else credits.add(-amount / 100);
  }
}
