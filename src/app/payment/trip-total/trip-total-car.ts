import { mapOrderItemFees } from '../../core/analytics/ecommerce/car-item';
import { getDueAtDesk } from '../../core/model/booking/order-item-price';
import type { TravelCommerceItem } from '../../core/model/booking/purchase';
import { rentalCarCategory } from '../../core/model/car-category';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { formatDateTime } from '../../core/model/time/station-time';
import { getProviderName } from '../../travel-commerce/cars/car-providers';
import type { TripTotalAddOn, TripTotalCar } from './trip-total';

/** The local time at the rental desk, as "06/14 @ 9:05 AM"; empty if there is none. */
export const formatCarDateTime = (dateTime: string | null | undefined) => formatDateTime(dateTime, 'MM/DD [@] h:mm A');

export function buildTripTotalCar(item: TravelCommerceItem | null | undefined): TripTotalCar | null {
  if (!item) return null;
  const provider = getProviderName(item.providerCode);
  const [pickUp, dropOff] = item.orderItemLocationList ?? [];
  const [total = 0] = [item['totalNow'], item['total']].filter((amount) => typeof amount === 'number');
  return {
    description: [rentalCarCategory(item.itemId), 'Car', provider && `from ${provider}`].filter(Boolean).join(' '),
    beginDate: formatCarDateTime(pickUp?.usageDate),
    endDate: formatCarDateTime(dropOff?.usageDate),
    total,
    dueAtDesk: getDueAtDesk(item),
    fees: mapOrderItemFees(item).map(({ code, amount }) => ({ label: code, amount })),
  };
}

export function carAddOn({ description, beginDate, endDate, total, dueAtDesk, fees }: TripTotalCar): TripTotalAddOn {
  const carTotal = addAmounts(total, dueAtDesk);
  const baseAmount = subtractAmounts(carTotal, ...fees.map(({ amount }) => amount));
  const details = { description, dateRange: `${beginDate} - ${endDate}`, carTotal, dueAtDesk, baseAmount, fees };
  return { category: 'car', label: 'Rental Car', amount: total, details };
}
