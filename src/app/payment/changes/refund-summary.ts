import type { RefundPreview } from '../../core/booking/booking-balance-service';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import type { Booking } from '../../core/model/booking/booking';
import type { Maybe } from '../../core/model/maybe';
import { addAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints, RewardMultipliers } from '../../core/model/money/reward-multipliers';
import { inDollars, wholePoints } from '../../core/model/money/whole-prices';
import { PaymentCode } from '../../core/model/payment/payment-code';
import type { ownNumbers } from './credited-account';
import { creditedAccount, endOf } from './credited-account';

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
  /** Whose accounts get the credit and the points, such as "your Tavry Rewards® account". Empty if the airline names none. */
  creditAccount: string;
  pointsAccount: string;
}

type Kind = 'credit' | 'points' | 'card' | 'car';

/** The refund to one account or card. */
interface Receiver {
  kind: Kind;
  /** Whose account it is, or the end of the card's number. */
  account: string;
  total: number;
}

const ORDER: readonly Kind[] = ['credit', 'points', 'card', 'car'];
/** The type of the contact who made the booking. */
const BOOKER = 'B';

/** `own` are the numbers of whoever is signed in. */
export function summarizeRefundsAndCredits(
  credits: readonly Credit[],
  refunds: readonly RefundEntry[],
  booking: Booking,
  own: ReturnType<typeof ownNumbers> = [],
): RefundSummary {
  const booker = booking.contacts?.find(({ value }) => value.contactTypeCode === BOOKER)?.value.customerNumber;
  const receivers = new Map<string, Receiver>();
  const give = (kind: Kind, account: string, amount: number, method = '') => {
    const key = `${kind} ${method} ${account}`;
    receivers.set(key, { kind, account, total: addAmounts(receivers.get(key)?.total ?? 0, Math.abs(amount)) });
  };
  /** The payer or the booker isn't always the member who gets it, so they only count if the airline names nobody. */
  const giveMember = (kind: Kind, amount: number, named: Maybe<string>[], otherwise: Maybe<string>) =>
    give(kind, creditedAccount(named.some(Boolean) ? named : [otherwise], booking, own), amount);

  for (const { amount, customerNumber, loyaltyNumber } of credits) giveMember('credit', amount, [loyaltyNumber, customerNumber], booker);
  for (const { amount, paymentMethodCode: method, parentPaymentKey, paymentFields, loyaltyNumber } of refunds) {
    const parent = booking.payments?.find(({ paymentKey }) => paymentKey === parentPaymentKey);
    const account = parent?.details?.accountNumber;
    const code = method as PaymentCode;
    // A refund without a matching payment in the booking is for a car.
    if (!parent) give('car', '', code === PaymentCode.FarePoints ? amount * RewardMultipliers.rewardToDollars : amount);
    else if (code === PaymentCode.FarePoints) giveMember('points', amount, [loyaltyNumber], paymentFields?.['ACCTNO'] as Maybe<string>);
    else if (code === PaymentCode.PointsAsMoney) giveMember('points', dollarsInPoints(amount), [loyaltyNumber], account);
    else if (code === PaymentCode.CreditShell)
      giveMember('credit', amount, [loyaltyNumber], parent.code === PaymentCode.CreditFile ? account : booker);
    else give('card', endOf(account), amount, method);
  }
  return summarize([...receivers.values()]);
}

function summarize(receivers: Receiver[]): RefundSummary {
  const sorted = ORDER.flatMap((kind) => receivers.filter((receiver) => receiver.kind === kind));
  const sumOf = (...kinds: Kind[]) => addAmounts(...sorted.filter(({ kind }) => kinds.includes(kind)).map(({ total }) => total));
  const accountsOf = (kind: Kind) =>
    sorted.flatMap((receiver) => (receiver.kind === kind && receiver.account ? [receiver.account] : [])).join(' and ');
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
    creditAccount: accountsOf('credit'),
    pointsAccount: accountsOf('points'),
  };
}

function describe({ kind, account }: Receiver) {
  if (kind === 'card' && account) return `Refund to card ${account}`;
  if (kind === 'card' || kind === 'car') return 'Refund to original form of payment';
  const what = kind === 'credit' ? 'Flight Credit' : LOYALTY_REWARD_NAME;
  return account ? `${what} to ${account}` : what;
}
