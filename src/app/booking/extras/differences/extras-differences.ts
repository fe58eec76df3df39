import type { AncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import { noAncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import type { Booking } from '../../../core/model/booking/booking';
import type { ChargeChange } from '../../../core/model/booking/booking-changes';
import type { TravelCommerceOrder } from '../../../core/model/booking/purchase';
import type { ExtraSsrCode } from '../../../core/model/booking/ssr-codes';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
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
  const addExtras: Record<ExtraSsrCode, () => void> = {
    [SsrCode.PetInCabin]: () => addPetcDifferences(differences, booking, previous),
    [SsrCode.TavroBy]: () => addTqbyDifferences(differences, changes, booking, previous),
    [SsrCode.RefundableToOriginalFormOfPayment]: () => getOfopDifferences(booking, previous, differences),
    [SsrCode.Wifi]: () => withWifi && getWifiDifferences(booking, previous, differences),
  };
  handleCarRentals(differences, changes, booking, order);
  for (const add of Object.values(addExtras)) add();
  return differences;
}
