import { owesMoneyOrPoints } from '../../core/booking/booking-balance-service';
import { newsOf, TRIP_CHANGED } from '../../core/booking/news-of';
import type { Booking } from '../../core/model/booking/booking';
import { AddOnType } from '../../core/model/wire-enums';
import { findActiveBookingAddOn } from '../../travel-commerce/cars/car-items';

/** Tells the traveller what has become of the trip since the page showed it: of its flights, or of anything else that it warns about. */
export const newsOfTrip = (shown: Booking, now: Booking): string =>
  newsOf(shown, now) || (termsOf(shown) === termsOf(now) ? '' : TRIP_CHANGED);

/** Who travels, whether the trip is paid, and whether a rental car goes with it. */
const termsOf = ({ passengers, breakdown, addOns }: Booking) => {
  const guests = passengers.map(({ value }) => `${value.passengerKey} ${!!value.infant}`).sort();
  return [...guests, owesMoneyOrPoints(breakdown), !!findActiveBookingAddOn(addOns, AddOnType.Car)].join();
};
