import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import type { Booking } from '../../model/booking/booking';
import { getOrderItemPrice } from '../../model/booking/order-item-price';
import type { TravelCommerceItem } from '../../model/booking/purchase';
import { CarCategory, rentalCarCategory } from '../../model/car-category';
import type { Maybe } from '../../model/maybe';
import { addAmounts } from '../../model/money/amounts';
import type { EcommerceItem } from './ecommerce-item';
import { analyticsTime, stationsOf } from './journey-parameters';
import type { SelectedExtras } from './selected-extras';

dayjs.extend(utc);

const rentalTimes = ({ orderItemLocationList }: TravelCommerceItem) => (orderItemLocationList ?? []).map(({ usageDate }) => usageDate);

/** Counts every 24 hours that have begun. */
export const countRentalDays = (pickUp: Maybe<string>, dropOff: Maybe<string>) => dayjs.utc(dropOff).diff(dayjs.utc(pickUp), 'day') + 1;

/** Counts every calendar day. */
export const countCalendarDays = (pickUp: Maybe<string>, dropOff: Maybe<string>) =>
  dayjs.utc(dropOff).endOf('day').diff(dayjs.utc(pickUp).startOf('day'), 'day') + 1;

const commonFields = ({ journeys }: Booking, car: TravelCommerceItem, extras: SelectedExtras | null): EcommerceItem => ({
  ...(journeys[0] && stationsOf(journeys[0])),
  item_category: analyticsTime(rentalTimes(car)[0]),
  affiliation: extras?.getRentalCompany(car.providerCode),
  quantity: 1,
});

/** The item for a car that goes into the cart. */
export function buildRentalCarItem(booking: Booking, car: TravelCommerceItem, extras: SelectedExtras | null): EcommerceItem {
  const [pickUp, dropOff] = rentalTimes(car);
  const category = rentalCarCategory(car.itemId);
  return {
    ...commonFields(booking, car, extras),
    item_id: 'rental_car',
    item_variant: (category !== CarCategory.Unknown && category) || undefined,
    price: car.balanceDue ?? undefined,
    location_id: countRentalDays(pickUp, dropOff),
  };
}

/** The item for a car that was bought. Its id differs from the one in the cart, and so does the way its days are counted. */
export function getRentalCarItems(booking: Booking, car: Maybe<TravelCommerceItem>, extras: SelectedExtras | null): EcommerceItem[] {
  if (!car || !booking.journeys.length) return [];
  const [pickUp, dropOff] = rentalTimes(car);
  return [
    {
      ...commonFields(booking, car, extras),
      item_id: 'rental car',
      item_variant: rentalCarCategory(car.itemId) ?? undefined,
      price: getOrderItemPrice(car) ?? undefined,
      location_id: countCalendarDays(pickUp, dropOff),
    },
  ];
}

/** The fees on a car, each with its description in lower-case letters. */
export const mapOrderItemFees = (item: Maybe<TravelCommerceItem>) =>
  (item?.orderItemSkuCatalogList?.[0]?.orderItemSkuCatalogFeeList ?? []).map(({ amount, description }) => ({
    amount: amount ?? 0,
    code: (description ?? '').replace(/[^A-Za-z ]/g, '').toLowerCase(),
  }));

export const getTotalTaxes = (tax: number, car?: Maybe<TravelCommerceItem>) =>
  addAmounts(tax, ...mapOrderItemFees(car).map(({ amount }) => amount));
