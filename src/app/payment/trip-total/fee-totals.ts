import type { Booking, PassengerFee } from '../../core/model/booking/booking';
import { addAmounts } from '../../core/model/money/amounts';
import { sumPromotionDiscountCharges, sumServiceCharges } from '../../core/model/money/service-charges';

/** The total of the fees after all discounts. */
export const sumFeeCharges = (fees: readonly PassengerFee[]) =>
  addAmounts(...fees.map(({ serviceCharges }) => sumServiceCharges(serviceCharges)));

/** What a promotion has already taken off the fees that match `predicate`. */
export const sumFeePromotionDiscounts = ({ passengers }: Booking, predicate: (fee: PassengerFee) => boolean) =>
  addAmounts(
    ...passengers
      .flatMap(({ value }) => value.fees ?? [])
      .filter(predicate)
      .map(({ serviceCharges }) => sumPromotionDiscountCharges(serviceCharges)),
  );

export function pushToMapList<Key, Value>(map: Map<Key, Value[]>, key: Key, value: Value) {
  const list = map.get(key);
  if (list) list.push(value);
  else map.set(key, [value]);
}
