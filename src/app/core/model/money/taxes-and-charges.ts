import type { ServiceCharge } from '../booking/booking';
import { ServiceChargeType } from '../wire-enums';

/** Charges added up by code, and their total. */
export interface ChargeSummary {
  total: number;
  charges: ServiceCharge[];
}

/** Already in the price of the fare. */
export const isIncludedCharge = ({ type }: ServiceCharge) => /included/i.test(type ?? '');

const PRICE_TYPES: readonly string[] = [ServiceChargeType.FarePrice, ServiceChargeType.PromotionDiscount, ServiceChargeType.Discount];

export const isTaxOrCharge = ({ type, code }: ServiceCharge) =>
  !!code && !PRICE_TYPES.includes(type ?? '') && !(type === ServiceChargeType.FarePoints && code === 'DISC');

const add = (a: number, b: number) => a + b;

/** One charge for each key, with the sum of its amounts, in the order of the list. */
export function combineCharges(
  charges: readonly ServiceCharge[],
  keyOf = ({ code }: ServiceCharge) => code ?? '',
  sum = add,
): ServiceCharge[] {
  const combined = new Map<string, ServiceCharge>();
  for (const charge of charges) {
    const before = combined.get(keyOf(charge));
    if (before) before.amount = sum(before.amount, charge.amount ?? 0);
    else combined.set(keyOf(charge), { ...charge, amount: charge.amount ?? 0 });
  }
  return [...combined.values()];
}

export function summarize(charges: readonly ServiceCharge[]): ChargeSummary {
  const combined = combineCharges(charges);
  return { total: combined.reduce((total, { amount }) => total + amount, 0), charges: combined };
}

export const summarizeTaxesAndCharges = (charges: readonly ServiceCharge[] | null | undefined) =>
  summarize((charges ?? []).filter(isTaxOrCharge));
