import type { Booking, Payment } from '../../../core/model/booking/booking';
import { addAmounts } from '../../../core/model/money/amounts';

/** Flight credits that were paid with, and those that came back. */
const CREDIT_FILE = 'CF';
const CREDIT_SHELL = 'CS';

const hasValue = (value: unknown) => value !== null && value !== undefined;

/** Whether every form of payment has got back what it gave. Payments that don't tell their amounts are an error, not a no. */
export function isCompletelyRefundedToOfop({ payments }: Pick<Booking, 'payments'>): boolean {
  if (!payments?.length) throw new Error("The booking's payments are missing or empty.");
  const require = (name: string, read: (payment: Payment) => unknown) => {
    if (!payments.every((payment) => hasValue(read(payment)))) throw new Error(`A payment of the booking has no "${name}".`);
  };
  require('code', ({ code }) => code);
  require('amounts', ({ amounts }) => amounts);
  require('amount', ({ amounts }) => amounts!.amount);

  const totals = new Map<string, number>();
  for (const { code, amounts } of payments) {
    const group = code === CREDIT_SHELL ? CREDIT_FILE : code!;
    totals.set(group, addAmounts(totals.get(group) ?? 0, amounts!.amount!));
  }
  // A single payment of nothing was never refunded.
  if (payments.length === 1 && payments[0]!.amounts!.amount! >= 0) return false;
  return [...totals.values()].every((total) => total <= 0);
}
