import type { PaidLine } from '../../core/booking/committed-booking';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import type { Booking, Payment } from '../../core/model/booking/booking';
import { ApplePayCardType, CardType, GooglePayCardType } from '../../core/model/forms/card-types';
import { digitsOf } from '../../core/model/forms/field-rule';
import { addAmounts } from '../../core/model/money/amounts';
import { PaymentCode } from '../../core/model/payment/payment-code';

const CARDS: Readonly<Partial<Record<string, string>>> = {
  [CardType.Amex]: 'American Express',
  [CardType.Barclays]: 'Visa',
  [CardType.Discover]: 'Discover',
  [CardType.MasterCard]: 'Mastercard',
  [CardType.UATP]: 'UATP',
  [CardType.Visa]: 'Visa',
};

/** Payments that aren't made with a card. The airline records applied points in dollars, but the points of a fare in points. */
const ACCOUNTS: Readonly<Partial<Record<string, string>>> = {
  [PaymentCode.CreditFile]: 'Flight Credit',
  [PaymentCode.CreditShell]: 'Flight Credit',
  [PaymentCode.FarePoints]: LOYALTY_REWARD_NAME,
  [PaymentCode.PointsAsMoney]: LOYALTY_REWARD_NAME,
};

function meansOf({ code, details }: Payment): string {
  const isOneOf = (codes: object) => Object.values(codes).includes(code);
  if (isOneOf(ApplePayCardType)) return 'Apple Pay';
  if (isOneOf(GooglePayCardType)) return 'Google Pay';
  const digits = digitsOf(details?.accountNumber).slice(-4);
  return ACCOUNTS[code ?? ''] ?? `${CARDS[code ?? ''] ?? 'Card'}${digits && ` ending in ${digits}`}`;
}

function amountOf({ code, amounts }: Payment): Pick<PaidLine, 'dollars' | 'points'> {
  const amount = amounts?.amount ?? 0;
  if (code === PaymentCode.FarePoints) return { dollars: 0, points: amount };
  return code === PaymentCode.PointsAsMoney ? { dollars: 0, points: Math.round(amount * 100) } : { dollars: amount, points: 0 };
}

/**
 * What was paid for a change of a booked trip, then what was given back, given the keys of its earlier payments. The two aren't set off against
 * each other, even on the same card.
 */
export function paidSince(earlier: readonly string[], { payments }: Pick<Booking, 'payments'>): PaidLine[] {
  const since = (payments ?? []).filter(({ paymentKey }) => !earlier.includes(paymentKey ?? ''));
  const isRefund = ({ amounts }: Payment) => (amounts?.amount ?? 0) < 0;
  return [...paidLines({ payments: since.filter((payment) => !isRefund(payment)) }), ...paidLines({ payments: since.filter(isRefund) })];
}

/** How a trip or its change was paid. `besides` is what the card paid to other companies, for the hotel and the insurance. */
export function paidLines({ payments }: Pick<Booking, 'payments'>, besides = 0): PaidLine[] {
  const lines = new Map<string, PaidLine>();
  for (const payment of payments ?? []) {
    const [means, { dollars, points }] = [meansOf(payment), amountOf(payment)];
    const before = lines.get(means) ?? { dollars: 0, points: 0 };
    lines.set(means, { means, dollars: addAmounts(before.dollars, dollars), points: before.points + points });
  }
  const card = (payments ?? []).find(({ code }) => !ACCOUNTS[code ?? '']);
  const means = card ? meansOf(card) : 'Card';
  const byCard = lines.get(means) ?? { means, dollars: 0, points: 0 };
  if (besides) lines.set(means, { ...byCard, dollars: addAmounts(byCard.dollars, besides) });
  return [...lines.values()].filter(({ dollars, points }) => dollars || points);
}
