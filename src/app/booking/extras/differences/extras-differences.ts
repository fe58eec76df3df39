import type { AncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import { noAncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import type { Booking } from '../../../core/model/booking/booking';
import type { ChargeChange } from '../../../core/model/booking/booking-changes';
import type { TravelCommerceOrder } from '../../../core/model/booking/purchase';
import { handleCarRentals } from './car-differences';
import { getOfopDifferences } from './ofop-differences';
import { addPetcDifferences } from './petc-differences';
import { addTqbyDifferences } from './tqby-differences';
import { getWifiDifferences } from './wifi-differences';

/**
 * The extras added to and removed from a booking since `previous`, including the cars in the order. Also appends the prices of cars and
 * priority boarding to `changes`, which the caller adds up afterwards.
 */
export function getExtrasDifferences(
  booking: Booking,
  previous: Booking | null,
  changes: ChargeChange[],
  withWifi: boolean,
  order: TravelCommerceOrder | null,
): AncillaryDifferences {
  const differences = noAncillaryDifferences();
  handleCarRentals(differences, changes, booking, order);
  addPetcDifferences(differences, booking, previous);
  addTqbyDifferences(differences, changes, booking, previous);
  getOfopDifferences(booking, previous, differences);
  if (withWifi) getWifiDifferences(booking, previous, differences);
  return differences;
}
