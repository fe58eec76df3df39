import type { Booking, Payment } from './booking';
import { firstSegment } from './booking';
import { clock } from './clock';
import type { Member } from './members';
import { priceOf } from './rental-cars';
import { referencesOf } from './sale';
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

/** Within a day of the purchase, a trip that was booked more than a week ahead is refunded in full. */
export function isRefundedInFull({ bookedAt = '', journeys: [first] }: Booking) {
  const bought = Date.parse(bookedAt);
  return !!first && clock.now() < bought + DAY && firstSegment(first).departure > bought + 7 * DAY;
}

/** What all guests pay for the flights with the refundable option. */
function refundablePriceOf(booking: Booking): number {
  const journeys = booking.journeys.filter(({ stays }) => stays.some((stay) => hasService(stay, 'OFOP')));
  const references = journeys.flatMap(referencesOf);
  const guests = booking.guests.map((guest) => ({ ...guest, fees: guest.fees.filter(({ reference }) => references.includes(reference)) }));
  return totalsOf({ ...booking, journeys, guests, rentals: [] }).total;
}

/** How much of a refund goes back to the card. The rest becomes a credit. */
const moneyBack = (booking: Booking, committed: Booking) =>
  isRefundedInFull(committed) ? Infinity : Math.max(refundablePriceOf(committed) - refundablePriceOf(booking), 0) + ofRentals(booking);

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
 * The refunds for a booking that costs less than when it was `committed`: points first, then cards, the oldest payment first. If the
 * airline is the reason, the traveller has chosen between money and a credit, and gets back a share of each.
 */
export function refundsDue(booking: Booking, committed = booking, choosesMoney?: boolean): Refund[] {
  const { balance, pointsBalance } = totalsOf(booking);
  const owed = { points: -pointsBalance, money: -balance };
  const chosen = choosesMoney ? Infinity : ofRentals(booking);
  let asMoney = choosesMoney === undefined ? moneyBack(booking, committed) : chosen;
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
    if (payment.code === 'CF') return [{ payment, amount, asCredit: true }];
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

/** The number of the member who gets credits and returned points: the first guest with an account, or else the booker. */
export const creditedMember = ({ guests, contacts }: Booking): string | null =>
  [...guests, ...contacts].find(({ customerNumber }) => customerNumber)?.customerNumber ?? null;

/** Adds the refunds due to the booking, which settles its balance. */
export function payBack(booking: Booking, committed?: Booking, choosesMoney?: boolean): Refund[] {
  const refunds = refundsDue(booking, committed, choosesMoney);
  for (const { payment, amount, asCredit } of refunds) {
    const to = asCredit ? { code: 'CS', account: creditedMember(booking) } : { code: payment.code, account: payment.account };
    booking.payments.push(newPayment({ ...to, amount: -amount, refunds: payment.key }));
  }
  return refunds;
}

/** Takes new payments from the payer's flight credits and points, and gives refunds to the credited member. A point is worth a cent. */
export function settleWithMembers({ payments, locator }: Booking, payer?: Member, credited?: Member) {
  for (const { code, amount, pending } of payments) {
    const member = amount > 0 ? payer : credited;
    if (!pending || !member) continue;
    if (code.startsWith('L')) member.points.earn(-amount, locator ?? null, amount > 0 ? 'Redemption' : 'Adjustment');
    else if (!['CF', 'CS'].includes(code)) continue;
    else if (amount > 0) member.credits.spend(amount / 100);
    else member.credits.add(-amount / 100);
  }
}
