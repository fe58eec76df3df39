import type { AncillaryDifferences } from '../../../core/model/booking/ancillary-differences';
import { addAncillaryDetail } from '../../../core/model/booking/ancillary-differences';
import type { ChargeChange } from '../../../core/model/booking/booking-changes';
import { FeeCode } from '../../../core/model/booking/fee-codes';
import { getOrderItemPrice } from '../../../core/model/booking/order-item-price';
import type { TravelCommerceOrder } from '../../../core/model/booking/purchase';
import { OrderItemType } from '../../../core/model/booking/purchase';
import { TravelCommerceAction } from '../../../travel-commerce/api/order-codes';
import { getCarLineItemDetails, getCarLineItemTitle } from '../../../travel-commerce/cars/car-line';

/** Lists the rental cars that the next commit cancels, then those it books. */
export function handleCarRentals(differences: AncillaryDifferences, changes: ChargeChange[], order: TravelCommerceOrder | null) {
  const cars = (order?.orderItemList ?? []).filter(({ itemTypeCode }) => itemTypeCode === OrderItemType.CAR);
  for (const action of [TravelCommerceAction.Cancel, TravelCommerceAction.Create]) {
    const isAdded = action === TravelCommerceAction.Create;
    for (const car of cars.filter(({ orderItemCommitAction }) => orderItemCommitAction === action)) {
      const amount = getOrderItemPrice(car, !isAdded)!;
      changes.push({ action: isAdded ? 'add' : 'remove', resource: 'ssr', code: FeeCode.RentalCar, amount });
      addAncillaryDetail(differences, isAdded, { title: getCarLineItemTitle(car), details: getCarLineItemDetails(car) });
    }
  }
}
