import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of, tap } from 'rxjs';
import type { TravelCommerceParticipant } from '../../core/model/booking/purchase';
import { CAR_PERSONALIZATION_TITLES } from '../../core/model/car-rental';
import { inDollars } from '../../core/model/money/whole-prices';
import { StoreService } from '../../core/state/store-service';
import { begun } from '../../platform/storage/storage-service';
import { OrderItemCancelWaiveBehavior, ParameterSearchType } from './order-codes';
import type { ParameterValue, Personalization } from './tc-order-client';
import { TcOrderClient } from './tc-order-client';
import { TcOrdersClient } from './tc-orders-client';

/** An extra offered with a rental car, ready to be shown. */
export interface CarPersonalizationOption {
  title: string;
  code: string;
  /** Such as "$12.99". */
  price: string;
}

/** The details that find the order of a committed booking. */
export interface OrderLookUp {
  orderId?: string;
  recordLocator?: string | null;
  /** The name of the order's customer. */
  firstName?: string | null;
  lastName?: string | null;
}

function optionOf({ description, skuPersonalizationAvailabilityList }: Personalization): CarPersonalizationOption[] {
  const { personalizationCode: code, basePrice } = skuPersonalizationAvailabilityList?.[0] ?? {};
  const title = CAR_PERSONALIZATION_TITLES[code ?? ''];
  return title && code && description !== '' ? [{ title, code, price: inDollars(basePrice?.amount ?? 0) }] : [];
}

/**
 * The order that belongs to the session's booking. The store keeps a copy. Each call sends one request at once, however many subscribe to
 * its answer.
 */
@Injectable({ providedIn: 'root' })
export class TcOrderService {
  private readonly order = inject(TcOrderClient);
  private readonly orders = inject(TcOrdersClient);
  private readonly store = inject(StoreService);

  /** Reads the order into the store. After a failure the store has no order. */
  fetchOrder() {
    return begun(this.order.tc_v1_order_get()).pipe(
      tap({
        next: (answer) => this.store.travelCommerceOrderSubject.next(answer?.data ?? null),
        error: () => this.store.travelCommerceOrderSubject.next(null),
      }),
    );
  }

  /** Brings the order in line with the flights. Never fails: it emits the error's message instead. */
  syncBooking(): Observable<unknown> {
    return begun(this.order.tc_v1_order_booking_sync_put()).pipe(
      catchError((error: Error) => {
        console.error(error);
        return of(error.message);
      }),
    );
  }

  /** Adds the item that was quoted last. */
  addItemToCart() {
    return begun(this.order.tc_v1_order_items_put());
  }

  deleteItemFromCart(orderItemKey: string) {
    return begun(this.order.tc_v1_order_items_itemKey_delete(orderItemKey));
  }

  /** Each participant replaces the one with the same key. */
  updateOrderParticipants(orderItemKey: string, participants: TravelCommerceParticipant[]) {
    if (participants.some(({ key }) => !key)) throw new Error('Participant update request must contain participant keys');
    return begun(this.order.tc_v1_order_items_itemKey_participants_put(orderItemKey, { orderItemParticipantList: participants }));
  }

  setOrderCustomer(customer: TravelCommerceParticipant) {
    return begun(this.order.tc_v1_order_customer_put({ ...customer, countryCode: 'US' }));
  }

  /** The extras available for a car in the order, limited to those that the app offers. */
  fetchCarPersonalizationAndMap(orderItemKey: string): Observable<CarPersonalizationOption[]> {
    return begun(this.order.tc_v1_order_personalizations_post({ orderItemKeys: [orderItemKey] })).pipe(
      map((answer) => (answer?.data?.[0] ?? []).flatMap(optionOf)),
    );
  }

  addOrderParameters(orderItemKey: string, participantKey: string, values: ParameterValue[]) {
    const parameters = { orderItemKey, orderItemOrderParticipantKey: participantKey, parameterValueRequestList: values };
    return begun(this.order.tc_v1_order_parameters_put([parameters]));
  }

  validateOrder() {
    return begun(this.order.tc_v1_order_validation_get());
  }

  /** Finds a booking's order. With `storeToSession` it becomes the session's order, which can be changed. */
  getOrder({ orderId, recordLocator, firstName, lastName }: OrderLookUp, storeToSession = false) {
    const [first, last, locator] = [firstName, lastName, recordLocator].map((each) => each ?? undefined);
    return begun(this.orders.tc_v1_orders_singleton_get(orderId, undefined, undefined, first, last, locator, storeToSession));
  }

  /** Gives the session a new, empty order. */
  resetOrder() {
    return begun(this.order.tc_v1_order_initialize_post('en-US', 'USD', false));
  }

  // The app doesn't use these yet.

  fetchOrderCustomerFieldValidation() {
    return begun(this.order.tc_v1_order_customer_fieldValidation_get()).pipe(map(({ data }) => data));
  }

  getOrderPersonalizations(orderItemKeys: string[]) {
    return begun(this.order.tc_v1_order_personalizations_post({ orderItemKeys }));
  }

  addOrderPersonalizations(orderItemKey: string, personalizationValueRequestList: object[]) {
    return begun(this.order.tc_v1_order_personalizations_put([{ orderItemKey, personalizationValueRequestList }]));
  }

  getOrderParameters(orderItemKeys: string[]) {
    return begun(this.order.tc_v1_order_parameters_post({ searchType: ParameterSearchType.All, orderItemKeys }));
  }

  getOrderByKey(orderKey: string, storeToSession?: boolean) {
    return begun(this.orders.tc_v1_orders_orderKey_get(orderKey, storeToSession));
  }

  preCancel(orderKey: string, orderItemKeys: string[]) {
    const orderItemPreCancelRequestList = orderItemKeys.map((orderItemKey) => ({ orderItemKey }));
    return begun(this.orders.tc_v1_orders_orderKey_preCancel_post(orderKey, { orderItemPreCancelRequestList }));
  }

  /** Waives all fees. */
  cancelOrder(orderItemKeys: string[], autoCommitCancel = true) {
    const orderItemCancelWaiveBehavior = OrderItemCancelWaiveBehavior.WaiveFeesInRequestList;
    const orderItemCancelRequestList = orderItemKeys.map((orderItemKey) => ({ orderItemKey, orderItemCancelWaiveBehavior }));
    return begun(this.order.tc_v1_order_cancel_post({ autoCommitCancel, orderItemCancelRequestList }));
  }
}
