import { getOrderItemPrice } from '../../core/model/booking/order-item-price';
import type { TravelCommerceItem, TravelCommerceOrder } from '../../core/model/booking/purchase';
import { rentalCarCategory } from '../../core/model/car-category';
import type { Maybe } from '../../core/model/maybe';
import { subtractAmounts } from '../../core/model/money/amounts';
import type { CarAvailability, CarAvailabilityItem } from '../api/car-availability';
import { TravelCommerceAction } from '../api/order-codes';
import { isActiveOrderItem } from './car-items';
import { isAvisProvider, isBudgetProvider } from './car-providers';

/** A car that is offered, or one that is in the order. */
export type Car = CarAvailabilityItem | TravelCommerceItem;

/** One category of cars, with each company's offer. */
export interface CarRentalOffer {
  key: string;
  /** The item's id, which names the category. */
  category?: string | null;
  descriptionShort?: string | null;
  descriptionLong?: string | null;
  imageUrl?: string | null;
  budgetAvailability?: CarAvailabilityItem;
  avisAvailability?: CarAvailabilityItem;
}

/** The amount saved on an offered car. */
export interface CarRentalDiscount {
  key: string;
  discount: number;
}

const carsOf = (availability: Maybe<CarAvailability>) => availability?.responseListList?.[0]?.itemList ?? [];

/** Whether a company serves the place at all. */
export const isServed = (answer: Maybe<CarAvailability>) => {
  const [first] = answer?.responseListList ?? [];
  return !!first && !first.resultInfoList?.some(({ statusCode }) => statusCode?.toUpperCase() === 'NOVEN');
};

function offerOf(category: string, cars: readonly CarAvailabilityItem[]): CarRentalOffer {
  const budgetAvailability = cars.find(({ providerCode }) => isBudgetProvider(providerCode));
  const avisAvailability = cars.find(({ providerCode }) => isAvisProvider(providerCode));
  const first = budgetAvailability ?? avisAvailability;
  return {
    key: first?.key ?? category,
    category: first?.itemId,
    descriptionShort: first?.descriptionShort,
    descriptionLong: first?.descriptionLong,
    imageUrl: first?.thumbFilename,
    budgetAvailability,
    avisAvailability,
  };
}

/** Groups the companies' cars into one offer for each category name, which several codes may share. */
export function parseCarAvailability(availability: Maybe<CarAvailability>): CarRentalOffer[] {
  const cars = carsOf(availability);
  const categories = [...new Set(cars.map(({ itemId }) => rentalCarCategory(itemId)))].filter((category) => category !== null);
  return categories.map((category) =>
    offerOf(
      category,
      cars.filter(({ itemId }) => rentalCarCategory(itemId) === category),
    ),
  );
}

/** The amount saved against the company's comparison price; 0 when that isn't higher. */
export const getSavingsPrice = (offered: number, compared: number) => (offered ? Math.max(0, subtractAmounts(compared, offered)) : 0);

export const savingsIn = (availability: Maybe<CarAvailability>): CarRentalDiscount[] =>
  carsOf(availability).map(({ key, skuAvailabilityList }) => {
    const [offered, compared] = skuAvailabilityList?.[0]?.skuCatalogAvailabilityList ?? [];
    return { key, discount: getSavingsPrice(offered?.total ?? 0, compared?.total ?? 0) };
  });

export const currentCarIsSelected = ({ budgetAvailability, avisAvailability }: CarRentalOffer, item: Car) =>
  [budgetAvailability, avisAvailability].some((car) => car?.itemId === item.itemId && car?.providerCode === item.providerCode);

/** The position of the order's car among the offers; -1 when it isn't offered. */
export const getSelectedCarIndexFromTcAvailability = (item: Maybe<TravelCommerceItem>, offers: Maybe<readonly CarRentalOffer[]>) =>
  (item && offers?.findIndex((offer) => currentCarIsSelected(offer, item))) ?? -1;

const timesOf = (car: Car) =>
  ('orderItemLocationList' in car ? car.orderItemLocationList : (car as CarAvailabilityItem).locationList) ?? [];

/** When a car in the order is picked up and dropped off. Undefined for a car on offer, whose times are those of the search. */
export const timesInOrder = (car: Maybe<Car>) =>
  (car as Maybe<TravelCommerceItem>)?.orderItemLocationList?.map(({ usageDate }) => usageDate);

/** Whether it is the same car, for the same time. */
export const compareAvailabilityToOrderItem = (item: TravelCommerceItem, car: Car) =>
  item.providerCode === car.providerCode &&
  item.itemId === car.itemId &&
  timesOf(item).every(({ usageDate }, i) => usageDate === timesOf(car)[i]?.usageDate);

/** Whether the car was paid for with the booking. */
export const isCarSameAsPreviouslyCommitted = (car: Car, order: Maybe<TravelCommerceOrder>) =>
  (order?.orderItemList ?? []).some(
    (item) =>
      isActiveOrderItem(item) && item.orderItemCommitAction !== TravelCommerceAction.Create && compareAvailabilityToOrderItem(item, car),
  );

/** Finds the car in the order. The traveller may have cancelled the same one before. */
export const getOrderItemFromAvailability = (car: Car, order: Maybe<TravelCommerceOrder>) =>
  order?.orderItemList?.find((item) => isActiveOrderItem(item) && compareAvailabilityToOrderItem(item, car));

/** Turns a car in the order into an offer, because the companies may no longer offer it, and the traveller must see it to remove it. */
export function offerOfOrderItem(item: TravelCommerceItem): CarRentalOffer {
  const car = {
    ...item,
    key: item.key ?? '',
    maxPrice: getOrderItemPrice(item),
    locationList: item.orderItemLocationList,
  } as unknown as CarAvailabilityItem;
  return offerOf(rentalCarCategory(item.itemId) ?? '', [car]);
}
