import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import type { TravelCommerceItem } from '../../core/model/booking/purchase';
import { OrderItemType } from '../../core/model/booking/purchase';
import { rentalCarCategory } from '../../core/model/car-category';
import { formatDateTime } from '../../core/model/time/station-time';
import { getProviderName } from './car-providers';

dayjs.extend(utc);

const timesOf = ({ orderItemLocationList }: TravelCommerceItem) => (orderItemLocationList ?? []).map(({ usageDate }) => usageDate);

/** Counts every started day, unlike the price per day on a car's card (`getNumberOfDays`), which allows an hour more. */
function rentalDays(item: TravelCommerceItem) {
  const [pickUp, dropOff] = timesOf(item);
  return Math.ceil(dayjs.utc(dropOff).diff(dayjs.utc(pickUp), 'day', true));
}

/** The name of an order's item on a bill. */
export function getCarLineItemTitle(item: TravelCommerceItem) {
  if (item.itemTypeCode === OrderItemType.INS) return 'Travel Insurance';
  const isCar = item.itemTypeCode === OrderItemType.CAR;
  const name = `${rentalCarCategory(item.itemId) ?? ''}${isCar ? ' Car' : ''}`;
  const provider = getProviderName(item.providerCode);
  const days = rentalDays(item);
  return [name, provider && ` from ${provider}`, isCar && `, ${days} day${days === 1 ? '' : 's'}`].filter(Boolean).join('');
}

/** When the car is picked up and dropped off, in local time. */
export function getCarLineItemDetails(item: TravelCommerceItem) {
  if (item.itemTypeCode !== OrderItemType.CAR) return [];
  const [pickUp, dropOff] = timesOf(item).map((time) => `${formatDateTime(time, 'MM/DD/YYYY')} @ ${formatDateTime(time, 'h:mm A')}`);
  return [`Pick-Up: ${pickUp}`, `Drop-Off: ${dropOff}`];
}
