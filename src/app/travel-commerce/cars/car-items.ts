import type { AddOn, Booking, Entry } from '../../core/model/booking/booking';
import type { TravelCommerceItem, TravelCommerceOrder } from '../../core/model/booking/purchase';
import { OrderItemType } from '../../core/model/booking/purchase';
import type { Maybe } from '../../core/model/maybe';
import { subtractAmounts } from '../../core/model/money/amounts';
import { AddOnStatus, AddOnType, CollectType } from '../../core/model/wire-enums';
import { TravelCommerceAction } from '../api/order-codes';

type Items = Maybe<readonly TravelCommerceItem[]>;

export const isCarItemCancelled = ({ cancelledDate, orderItemStatusCode }: TravelCommerceItem) =>
  !!cancelledDate || orderItemStatusCode === 'CAN';

export const isOrderItemCancelled = (item: TravelCommerceItem) => !!item.cancelledDate || isCarItemCancelled(item);

/** Whether the item is neither cancelled nor about to be. */
export const isActiveOrderItem = (item: TravelCommerceItem) =>
  item.orderItemCommitAction !== TravelCommerceAction.Cancel && !isCarItemCancelled(item);

const activeCarsIn = (order: Maybe<TravelCommerceOrder>) =>
  (order?.orderItemList ?? []).filter((item) => item.itemTypeCode === OrderItemType.CAR && isActiveOrderItem(item));

export const getActiveCarItemFromOrder = (order: Maybe<TravelCommerceOrder>): TravelCommerceItem | undefined => activeCarsIn(order)[0];

/**
 * The traveller's car: the new one, or else the paid one unless it is marked for cancellation. During a change the order may contain both.
 */
export function carInCart(order: Maybe<TravelCommerceOrder>, marked?: Maybe<TravelCommerceItem>): TravelCommerceItem | undefined {
  const cars = activeCarsIn(order);
  const added = cars.find(({ orderItemCommitAction }) => orderItemCommitAction === TravelCommerceAction.Create);
  return added ?? cars.find(({ key }) => !marked || key !== marked.key);
}

/** Whether the item is booked. The rental company may confirm it only later. */
export const orderItemIsFinalized = ({ orderItemCommitAction }: TravelCommerceItem) => orderItemCommitAction === TravelCommerceAction.None;

const ofType = (type?: string) => (item: TravelCommerceItem) => !type || item.itemTypeCode === type;

/** The items to be cancelled with the next commit. */
export const findPreCancelItems = (items: Items, type?: string) =>
  (items ?? [])
    .filter((item) => item.orderItemCommitAction === TravelCommerceAction.Cancel && !isOrderItemCancelled(item))
    .filter(ofType(type));

/** The items to be booked with the next commit. */
export const findPreCommitItems = (items: Items, type?: string) =>
  (items ?? []).filter((item) => item.orderItemCommitAction === TravelCommerceAction.Create).filter(ofType(type));

export const isActiveBookingAddOn = ({ status }: AddOn) => status !== AddOnStatus.Cancelled && status !== AddOnStatus.CancelPending;

export const findActiveBookingAddOn = (addOns: Maybe<readonly Entry<AddOn>[]>, type: AddOnType): AddOn | undefined =>
  (addOns ?? []).map(({ value }) => value).find((addOn) => addOn.type === type && isActiveBookingAddOn(addOn));

const hasCar = (booking: Maybe<Booking>) => !!findActiveBookingAddOn(booking?.addOns, AddOnType.Car);

/** The guests with their fees, and with the seats and services of each flight, which may be free. */
const purchasesOn = (booking: Maybe<Booking>) =>
  JSON.stringify([
    booking?.passengers,
    booking?.journeys
      .flatMap(({ segments }) => segments.flatMap(({ passengerSegment }) => passengerSegment))
      .map(({ value: { passengerKey, seats, ssrs } }) => [
        passengerKey,
        seats?.map(({ unitDesignator }) => unitDesignator),
        ssrs?.map(({ ssrCode }) => ssrCode).sort(),
      ]),
  ]);

/**
 * Whether a booked trip is as it was, because the traveller has removed the car again that they had just added. `held` is the session's
 * booking with the car.
 */
export const isCarTakenBack = (held: Maybe<Booking>, now: Maybe<Booking>, committed: Maybe<Booking>) =>
  hasCar(held) && !hasCar(now) && !hasCar(committed) && purchasesOn(now) === purchasesOn(committed);

/** What the airline charges for a booked car, and gives back for it, in dollars. The rest, if any, is due at the rental desk. */
export function carPriceOf(car: Maybe<AddOn>) {
  const { summary, charges } = car ?? {};
  const atDesk = (charges ?? []).filter(({ collection }) => collection === (CollectType.ExternalChargeable as string));
  return subtractAmounts(summary?.total ?? 0, ...atDesk.map(({ amount }) => amount ?? 0));
}

export const bookedCarPrice = (booking: Maybe<Booking>) => carPriceOf(findActiveBookingAddOn(booking?.addOns, AddOnType.Car));
