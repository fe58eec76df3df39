import { addAmounts } from '../money/amounts';
import type { TravelCommerceItem } from './purchase';

/** What an item of the travel-commerce order costs with taxes and fees; null without an item. */
export function getOrderItemPrice(item: TravelCommerceItem | null | undefined, negate = false): number | null {
  if (!item) return null;
  const price = addAmounts(item.discountedListPrice ?? 0, item.taxTotal ?? 0, item.feeTotal ?? 0);
  return negate ? -price : price;
}
