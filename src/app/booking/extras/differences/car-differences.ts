import type { AncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import { addAncillaryDetail } from '../../../core/model/booking/ancillary-differences';
import type { Booking } from '../../../core/model/booking/booking';
import type { ChargeChange } from '../../../core/model/booking/booking-changes';
import { FeeCode } from '../../../core/model/booking/fee-codes';
import { getChargedPrice } from '../../../core/model/booking/order-item-price';
import type { TravelCommerceOrder } from '../../../core/model/booking/purchase';
import { OrderItemType } from '../../../core/model/booking/purchase';
import { TravelCommerceAction } from '../../../travel-commerce/api/order-codes';
import { bookedCarPrice } from '../../../travel-commerce/cars/car-items';
import { getCarLineItemDetails, getCarLineItemTitle } from '../../../travel-commerce/cars/car-line';

/** Lists the rental cars that the next commit cancels, then those it books. */
export function handleCarRentals(
  differences: AncillaryDifferences,
  changes: ChargeChange[],
  booking: Booking,
  order: TravelCommerceOrder | null,
) {
  const add = (isAdded: boolean, amount: number, title: string, details: string[]) => {
    changes.push({ action: isAdded ? 'add' : 'remove', resource: 'ssr', code: FeeCode.RentalCar, amount });
    addAncillaryDetail(differences, isAdded, { title, details });
  };
  // Until the rental company answers, only the price of a new booking's car is known.
  const unknown = order || booking.recordLocator ? 0 : bookedCarPrice(booking);
  if (unknown) add(true, unknown, 'Rental Car', []);
  const cars = (order?.orderItemList ?? []).filter(({ itemTypeCode }) => itemTypeCode === OrderItemType.CAR);
  for (const action of [TravelCommerceAction.Cancel, TravelCommerceAction.Create]) {
    const isAdded = action === TravelCommerceAction.Create;
    for (const car of cars.filter(({ orderItemCommitAction }) => orderItemCommitAction === action))
      add(isAdded, getChargedPrice(car) * (isAdded ? 1 : -1), getCarLineItemTitle(car), getCarLineItemDetails(car));
  }
}
