import { isExpandableAddOn } from './add-on-category';
import { buildBookingAddOnItems } from './booking-add-ons';
import type { TripTotalAddOn, TripPurchases } from './trip-total';
import { carAddOn } from './trip-total-car';
import { hotelAddOn } from './trip-total-hotel';

/** All extras of the trip: first those with details, then the others in alphabetical order. */
export function buildTripTotalAddOns({ booking, hotel, car, insuranceAmount }: TripPurchases): TripTotalAddOn[] {
  const addOns = [...(hotel ? [hotelAddOn(hotel)] : []), ...(car ? [carAddOn(car)] : []), ...buildBookingAddOnItems(booking)];
  if (typeof insuranceAmount === 'number') addOns.push({ category: 'insurance', label: 'Travel Insurance', amount: insuranceAmount });
  const others = addOns.filter((addOn) => !isExpandableAddOn(addOn));
  return [...addOns.filter(isExpandableAddOn), ...others.sort((a, b) => a.label.localeCompare(b.label))];
}
