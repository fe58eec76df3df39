import type { RefundPreview } from '../../core/booking/booking-balance-service';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import type { Booking } from '../../core/model/booking/booking';
import { addAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints, RewardMultipliers } from '../../core/model/money/reward-multipliers';
import { inDollars, wholePoints } from '../../core/model/money/whole-prices';
import { PaymentCode } from '../../core/model/payment/payment-code';

type Maybe<T> = T | null | undefined;
type Credit = NonNullable<RefundPreview['customerCredits']>[number];
type RefundEntry = NonNullable<RefundPreview['refunds']>[number];

/** The refunds and credits of a change, as the traveller sees them. */
export interface RefundSummary {
  refundsAndCredits: { description: string; amount: string }[];
  receivingRefund: boolean;
  receivingCredit: boolean;
  /** In dollars. */
  refundAmount: number;
  creditAmount: number;
  pointsRefundAmount: number;
}

type Kind = 'credit' | 'points' | 'card' | 'car';

/** The refund to one account or card. */
interface Receiver {
  kind: Kind;
  /** "x" and the last digits of its number. */
  number?: string;
  loyaltyNumber?: string;
  total: number;
}

const ORDER: readonly Kind[] = ['credit', 'points', 'card', 'car'];
/** The type of the contact who made the booking. */
const BOOKER = 'B';

const masked = (number: unknown) => (typeof number === 'string' && number ? `x${number.slice(-4)}` : undefined);

export function summarizeRefundsAndCredits(
  credits: readonly Credit[],
  refunds: readonly RefundEntry[],
  { contacts, payments }: Booking,
): RefundSummary {
  const booker = contacts?.find(({ value }) => value.contactTypeCode === BOOKER)?.value.customerNumber;
  const receivers = new Map<string, Receiver>();
  const give = (kind: Kind, number: string | undefined, amount: number, loyaltyNumber?: Maybe<string>, method = '') => {
    const key = `${kind} ${method} ${number}`;
    const before = receivers.get(key) ?? { kind, number, total: 0 };
    receivers.set(key, {
      ...before,
      loyaltyNumber: loyaltyNumber || before.loyaltyNumber,
      total: addAmounts(before.total, Math.abs(amount)),
    });
  };

  for (const { amount, customerNumber, loyaltyNumber } of credits) give('credit', masked(customerNumber || booker), amount, loyaltyNumber);
  for (const { amount, paymentMethodCode: method, parentPaymentKey, paymentFields, loyaltyNumber } of refunds) {
    const parent = payments?.find(({ paymentKey }) => paymentKey === parentPaymentKey);
    const account = masked(parent?.details?.accountNumber);
    const code = method as PaymentCode;
    // A refund without a matching payment in the booking is for a car.
    if (!parent) give('car', undefined, code === PaymentCode.FarePoints ? amount * RewardMultipliers.rewardToDollars : amount);
    else if (code === PaymentCode.FarePoints) give('points', masked(paymentFields?.['ACCTNO']), amount, loyaltyNumber);
    else if (code === PaymentCode.PointsAsMoney) give('points', account, dollarsInPoints(amount), loyaltyNumber);
    else if (code === PaymentCode.CreditShell)
      give('credit', parent.code === PaymentCode.CreditFile ? account : masked(booker), amount, loyaltyNumber);
    else give('card', account, amount, null, method);
  }
  return summarize([...receivers.values()]);
}

function summarize(receivers: Receiver[]): RefundSummary {
  const sorted = ORDER.flatMap((kind) => receivers.filter((receiver) => receiver.kind === kind));
  const sumOf = (...kinds: Kind[]) => addAmounts(...sorted.filter(({ kind }) => kinds.includes(kind)).map(({ total }) => total));
  return {
    refundsAndCredits: sorted.map((receiver) => ({
      description: describe(receiver),
      amount: (receiver.kind === 'points' ? wholePoints : inDollars)(receiver.total),
    })),
    receivingRefund: sorted.some(({ kind }) => kind === 'card' || kind === 'car'),
    receivingCredit: sorted.some(({ kind }) => kind === 'credit'),
    refundAmount: sumOf('card', 'car'),
    creditAmount: sumOf('credit'),
    pointsRefundAmount: sumOf('points'),
  };
}

function describe({ kind, number, loyaltyNumber }: Receiver) {
  if (kind === 'card' && number) return `Refund to card ${number}`;
  if (kind === 'card' || kind === 'car') return 'Refund to original form of payment';
  const account = loyaltyNumber || number;
  const what = kind === 'credit' ? 'Flight Credit' : LOYALTY_REWARD_NAME;
  return account ? `${what} to account ${account}` : what;
}
