import { addAmounts } from '../money/amounts';
import type { TravelCommerceItem } from './purchase';

/** The price of a travel-commerce item with taxes and fees; null without an item. */
export function getOrderItemPrice(item: TravelCommerceItem | null | undefined, negate = false): number | null {
  if (!item) return null;
  const price = addAmounts(item.discountedListPrice ?? 0, item.taxTotal ?? 0, item.feeTotal ?? 0);
  return negate ? -price : price;
}
