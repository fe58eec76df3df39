import type { ServiceCharge } from '../../core/model/booking/booking';
import { FeeCodeGroups } from '../../core/model/booking/fee-code-groups';
import { addAmounts } from '../../core/model/money/amounts';

type Charges = readonly ServiceCharge[];

/**
 * The difference between the two lists for each code. Charges are in the order in which fees are listed everywhere, followed by all others.
 */
export function mergeChargeLists(removed: Charges, added: Charges): ServiceCharge[] {
  const merged = new Map<string, ServiceCharge>(FeeCodeGroups.all.map((code) => [code, { code, amount: 0 }]));
  for (const { code, amount, type } of [...removed.map((charge) => ({ ...charge, amount: -charge.amount })), ...added]) {
    const key = code ?? '';
    merged.set(key, { code: key, amount: addAmounts(merged.get(key)?.amount ?? 0, amount), type });
  }
  return [...merged.values()].filter(({ amount }) => amount);
}
