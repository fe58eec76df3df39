import type { AddOnCategory, TripTotalAddOn } from './trip-total';

/** These come first, in this order, and can be opened to show their details. */
export const DETAILED_ADD_ON_CATEGORIES: readonly AddOnCategory[] = ['hotel', 'car', 'bags', 'seats', 'pet'];

export const isExpandableAddOn = ({ category }: { category: AddOnCategory }) => DETAILED_ADD_ON_CATEGORIES.includes(category);

export const DUE_AT_DESK = 'Due at the Rental Desk';

/** The amount that the traveller still has to pay at the hotel, if any. */
export const getHotelDueAtProperty = (addOns: readonly TripTotalAddOn[]): number | undefined => {
  const due = addOns.find((addOn) => addOn.category === 'hotel')?.details?.dueAtProperty ?? 0;
  return due > 0 ? due : undefined;
};

/** What the traveller pays later, at the hotel and at the rental desk. */
export const getDueOnSite = (addOns: readonly TripTotalAddOn[]) =>
  [
    { label: 'Due at Property', amount: getHotelDueAtProperty(addOns) ?? 0 },
    { label: DUE_AT_DESK, amount: addOns.find((addOn) => addOn.category === 'car')?.details?.dueAtDesk ?? 0 },
  ].filter(({ amount }) => amount);
