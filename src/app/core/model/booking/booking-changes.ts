import { subtractAmounts } from '../money/amounts';
import { isReduction } from '../money/service-charges';
import { ServiceChargeType } from '../wire-enums';
import type { Booking, ServiceCharge } from './booking';
import { FeeCode } from './fee-codes';

/** The price, or the refund, of one change to seats or special services. */
export interface ChargeChange {
  resource: 'seat' | 'ssr';
  action: 'add' | 'remove';
  amount: number;
  code: ServiceCharge['code'];
}

type Charges = readonly ServiceCharge[] | null | undefined;

const isSame = (a: ServiceCharge) => (b: ServiceCharge) =>
  a.amount === b.amount && a.code === b.code && a.type === b.type && isReduction(a) === isReduction(b);

/** The charges that only one of the two versions has. A new reduction counts as a removal, and a lost one as an addition. */
export function computeChargeDifferences(resource: ChargeChange['resource'], current: Charges, earlier: Charges): ChargeChange[] {
  const gained = [...(current ?? [])];
  const lost: ServiceCharge[] = [];
  for (const charge of [...(earlier ?? [])].reverse()) {
    const same = gained.findIndex(isSame(charge));
    if (same < 0) lost.unshift(charge);
    else gained.splice(same, 1);
  }
  return [
    ...gained.map((charge): ChargeChange => {
      const { amount, code } = charge;
      return isReduction(charge)
        ? { resource, action: 'remove', amount: -Math.abs(amount), code }
        : { resource, action: 'add', amount, code };
    }),
    ...lost.map((charge): ChargeChange => {
      const { amount, code } = charge;
      return isReduction(charge)
        ? { resource, action: 'add', amount: Math.abs(amount), code }
        : { resource, action: 'remove', amount, code };
    }),
  ];
}

/** The price of the session's changes, compared with the booking as it was. */
export function bookingChanges(current: Booking, earlier: Booking): ChargeChange[] {
  const [now, before] = [current, earlier].map(({ breakdown }) => breakdown?.passengerTotals);
  const seats = computeChargeDifferences('seat', now?.seats?.charges, before?.seats?.charges);
  const ssrs = computeChargeDifferences('ssr', now?.specialServices?.charges, before?.specialServices?.charges);

  // The totals list the price and the discount of a refundable booking separately; here they become one amount.
  const fee = earlier.passengers[0]?.value.fees?.find(({ code }) => code === FeeCode.OFOP);
  const amountOf = (type: ServiceChargeType) => fee?.serviceCharges?.find((charge) => charge.type === type)?.amount ?? 0;
  const discount = amountOf(ServiceChargeType.Discount);
  if (!discount) return [...seats, ...ssrs];
  const price = subtractAmounts(amountOf(ServiceChargeType.ServiceCharge), discount);
  const isRefundability = ({ code }: ChargeChange) => code === FeeCode.OFOP;
  return [
    ...seats,
    ...ssrs
      .filter((change) => !(isRefundability(change) && change.amount === discount))
      .map((change) => (isRefundability(change) ? { ...change, amount: price } : change)),
  ];
}
