import type { BagsService } from '../bags-service';

type PaidKind = ReturnType<BagsService['getPaidKinds']>[number];

/** Follows the number of bags that cost something, such as " + 3 Free". Otherwise that number would look like all bags of this kind. */
export function alsoFree(bags: BagsService, { name, count }: PaidKind, journeyKey: string) {
  const all = name === 'Carry-on' ? bags.getCarryOnSelectedCount(journeyKey) : bags.getCheckedSelectedCount(journeyKey);
  return all > count ? ` + ${all - count} Free` : '';
}
