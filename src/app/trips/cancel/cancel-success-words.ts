import { isCompletelyRefundedToOfop } from '../../booking/extras/refundable/is-completely-refunded-to-ofop';
import type { CanceledFlights, GivenBackAmount } from '../../core/booking/committed-booking';
import type { Booking, Journey, Payment } from '../../core/model/booking/booking';
import { flightCreditHelp } from '../../core/model/booking/flight-credit-help';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { MINUTE } from '../../core/model/time/time-lengths';
import type { GivenBackRow } from '../../payment/amounts/given-back';

/** Credits and points go to a member's account. */
const IN_REWARDS: readonly string[] = Object.values(PaymentCode);

const AS_MONEY = 'Total will be refunded back to your original form of payment. Please allow 7-10 business days for processing.';

interface CancellationWords {
  title: string;
  status: string;
  /** Only what the traveller gets, and where it goes. */
  givenBack: GivenBackRow[];
}

/** Confirms a cancellation. */
export function cancellationWords(booking: Booking | null, canceled: CanceledFlights | null, isOneOfSeveral: boolean): CancellationWords {
  const what = isOneOfSeveral ? 'Flight' : 'Booking';
  if (!booking || !(canceled?.dollars || canceled?.points)) return { title: `${what} Canceled`, status: `${what} Canceled`, givenBack: [] };
  const { isRefund, givenBack } = canceled.givenBack?.length
    ? asPromised(booking, canceled, canceled.givenBack)
    : asPaid(booking, canceled);
  return {
    title: isRefund ? 'Booking Refund Confirmed' : `${what} Credit Confirmed`,
    status: `${what} Canceled & ${isRefund ? 'Refunded' : 'Credited'}`,
    givenBack: givenBack.map((row) => ({ ...row, text: receiverOf(row, flightCreditHelp(booking)) })),
  };
}

function receiverOf({ kind, account }: GivenBackAmount, creditHelp: string): string {
  if (kind === 'refund') return AS_MONEY;
  if (kind === 'credit' && creditHelp) return creditHelp;
  return `Total will be issued ${account ? `to ${account} ` : ''}within 24 hours.`;
}

interface Outcome {
  isRefund: boolean;
  givenBack: readonly GivenBackAmount[];
}

function asPromised(booking: Booking, { journeys }: CanceledFlights, givenBack: readonly GivenBackAmount[]): Outcome {
  return { isRefund: givesMoneyBack(booking, journeys, !givenBack.some(({ kind }) => kind === 'credit')), givenBack };
}

const sumOf = (refunds: readonly Payment[]) => addAmounts(...refunds.map(({ amounts }) => -(amounts?.amount ?? 0)));

/** Without a summary, only the payments show what became a credit. */
function asPaid(booking: Booking, { journeys, dollars, points }: CanceledFlights): Outcome {
  const given = returnedLast(booking);
  const isRefund = givesMoneyBack(booking, journeys, !!given.length && given.every(({ code }) => code !== PaymentCode.CreditShell));
  // `dollars` includes points that were used as money, but they come back as points.
  const inPoints = Math.min(sumOf(given.filter(({ code }) => code === PaymentCode.PointsAsMoney)), dollars);
  const money = subtractAmounts(dollars, inPoints);
  const toCard = sumOf(given.filter(({ code }) => !IN_REWARDS.includes(code ?? '')));
  const refund = isRefund ? money : Math.min(toCard, money);
  const rows: GivenBackAmount[] = [
    { kind: 'credit', amount: subtractAmounts(money, refund) },
    { kind: 'refund', amount: refund },
    { kind: 'points', amount: points + dollarsInPoints(inPoints) },
  ];
  return { isRefund, givenBack: rows.filter(({ amount }) => amount) };
}

/** The refunds of the last change only, because an earlier one may have been refunded in another way. */
function returnedLast({ payments }: Booking): Payment[] {
  const returned = (payments ?? []).filter(({ amounts }) => (amounts?.amount ?? 0) < 0);
  const timeOf = ({ createdDate }: Payment) => Date.parse(createdDate ?? '') || 0;
  const last = Math.max(...returned.map(timeOf));
  return returned.filter((payment) => last - timeOf(payment) < MINUTE);
}

/** Whether the payments are refunded. Otherwise they become a credit. */
function givesMoneyBack(booking: Booking, canceled: readonly Journey[], hasNoCredit: boolean): boolean {
  const journey = booking.journeys[0] ?? canceled[0];
  if (journey && DOT24hourRefund(booking, journey)) return true;
  // After a partial cancellation, only some of the money is refunded, so the check below would fail.
  if (hasNoCredit) return true;
  try {
    return isCompletelyRefundedToOfop(booking);
  } catch {
    // Payments without amounts don't promise a refund.
    return false;
  }
}
