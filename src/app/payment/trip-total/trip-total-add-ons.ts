import type { Booking } from '../../core/model/booking/booking';
import { bookedCarPrice } from '../../travel-commerce/cars/car-items';
import { isExpandableAddOn } from './add-on-category';
import { buildBookingAddOnItems } from './booking-add-ons';
import type { TripTotalAddOn, TripPurchases } from './trip-total';
import { carAddOn } from './trip-total-car';
import { hotelAddOn } from './trip-total-hotel';

/** Until the rental company answers, only the car's price is known. */
function carOf(booking: Booking, car: TripPurchases['car']): TripTotalAddOn[] {
  if (car) return [carAddOn(car)];
  const amount = bookedCarPrice(booking);
  return amount ? [{ category: 'car', label: 'Rental Car', amount }] : [];
}

/** All extras of the trip: first those with details, then the others in alphabetical order. */
export function buildTripTotalAddOns({ booking, hotel, car, insuranceAmount }: TripPurchases): TripTotalAddOn[] {
  const addOns = [...(hotel ? [hotelAddOn(hotel)] : []), ...carOf(booking, car), ...buildBookingAddOnItems(booking)];
  if (typeof insuranceAmount === 'number') addOns.push({ category: 'insurance', label: 'Travel Insurance', amount: insuranceAmount });
  const others = addOns.filter((addOn) => !isExpandableAddOn(addOn));
  return [...addOns.filter(isExpandableAddOn), ...others.sort((a, b) => a.label.localeCompare(b.label))];
}
