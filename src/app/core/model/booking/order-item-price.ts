import { addAmounts, subtractAmounts } from '../money/amounts';
import type { TravelCommerceItem } from './purchase';

/** The price of a travel-commerce item with taxes and fees; null without an item. */
export const getOrderItemPrice = (item: TravelCommerceItem | null | undefined) =>
  item ? addAmounts(item.discountedListPrice ?? 0, item.taxTotal ?? 0, item.feeTotal ?? 0) : null;

/** What the airline charges for the item, and gives back for it. The rest of its price, if any, is due at the rental desk. */
export const getChargedPrice = (item: TravelCommerceItem | null | undefined) => item?.totalNow ?? getOrderItemPrice(item) ?? 0;

/** The part of the item's price that the traveller pays at the rental desk, if any. */
export const getDueAtDesk = (item: TravelCommerceItem | null | undefined) =>
  Math.max(subtractAmounts(getOrderItemPrice(item) ?? 0, getChargedPrice(item)), 0);
