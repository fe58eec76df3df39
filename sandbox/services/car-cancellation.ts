import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { isCancelled, markCancelled } from '../world/rental-cars';
import { bookingOf, done } from './session-booking';
import { sessionOf } from './session-of';

/** Only marks the car. The booking's next commit cancels it. */
function cancelTravelCommerceCar({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  if (booking.locator !== input.recordLocator) throw new Refusal('B10', 'The session holds another booking.');
  const rental = booking.rentals?.find((each) => !isCancelled(each) && each.confirmation);
  if (!rental) throw new Refusal('TC1', 'The booking has no rental car.');
  markCancelled(booking.rentals, rental.key);
  markCancelled(sessionOf(call).order?.rentals, rental.key);
  return done;
}

/** Cancels a rental car that was bought with the flights. */
export const carCancellation: Service = {
  path: 'gateway/booking',
  operations: { CancelTravelCommerceCar: { cancelTravelCommerceCar } },
};
