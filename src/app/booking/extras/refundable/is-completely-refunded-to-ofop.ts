import type { Booking, Payment } from '../../../core/model/booking/booking';
import { addAmounts } from '../../../core/model/money/amounts';
import { PaymentCode } from '../../../core/model/payment/payment-code';

const hasValue = (value: unknown) => value !== null && value !== undefined;

/**
 * Whether each form of payment got back everything that was paid with it. Throws if payments lack their amounts, because that doesn't mean
 * "no".
 */
export function isCompletelyRefundedToOfop({ payments }: Pick<Booking, 'payments'>): boolean {
  if (!payments?.length) throw new Error("The booking's payments are missing or empty.");
  const require = (name: string, read: (payment: Payment) => unknown) => {
    if (!payments.every((payment) => hasValue(read(payment)))) throw new Error(`A payment of the booking lacks the property "${name}".`);
  };
  require('code', ({ code }) => code);
  require('amounts', ({ amounts }) => amounts);
  require('amount', ({ amounts }) => amounts!.amount);

  const totals = new Map<string, number>();
  for (const { code, amounts } of payments) {
    const group = code === PaymentCode.CreditShell ? PaymentCode.CreditFile : code!;
    totals.set(group, addAmounts(totals.get(group) ?? 0, amounts!.amount!));
  }
  // A single payment of 0 was never refunded.
  if (payments.length === 1 && payments[0]!.amounts!.amount! >= 0) return false;
  return [...totals.values()].every((total) => total <= 0);
}
