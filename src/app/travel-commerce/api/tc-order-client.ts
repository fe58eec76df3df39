/*
 * Describes the endpoints of the session's order as callable fields, together with the bodies they
 * send. No field asks for an order key, because the session decides which order is meant; items,
 * fees and payments are named by their own keys. `TcOrderService` wraps the fields that the app
 * uses, and copies the order to the store when it is read. An item has to be added before the
 * calls that take its key can work on it.
 */
import { Injectable } from '@angular/core';
import type { TravelCommerceOrder, TravelCommerceParticipant } from '../../core/model/booking/purchase';
import type { OrderItemCancelWaiveBehavior, ParameterSearchType } from './order-codes';
import type { TcAnswer } from './tc-request';
import { tcOperations } from './tc-request';

/** An extra available at the rental desk. */
export interface Personalization {
  description?: string | null;
  /**
   * `optionOf` in the order service reads only the first entry. Without a code there the extra
   * isn't shown, while a missing amount counts as 0.
   */
  skuPersonalizationAvailabilityList?: { personalizationCode?: string | null; basePrice?: { amount?: number | null } | null }[] | null;
}

export interface ParameterValue {
  parameterCode: string;
  parameterDescription: string;
  value: string;
  parameterTypeCode: string;
}

/**
 * `setOrderCustomer` writes the country after copying the participant's fields, so its 'US' wins
 * over a country that the object already carries.
 */
export interface OrderCustomer extends TravelCommerceParticipant {
  countryCode: string;
}

/**
 * Ties the values to one participant of one item. The endpoint takes a list of these, and
 * `addOrderParameters` sends a list of one.
 */
interface ItemParameters {
  orderItemKey: string;
  orderItemOrderParticipantKey: string;
  parameterValueRequestList: ParameterValue[];
}

/**
 * The search type travels as a number: asking for all parameters of item "a" sends
 * `{"searchType":0,"orderItemKeys":["a"]}`.
 */
export interface ParameterSearch {
  searchType: ParameterSearchType;
  orderItemKeys: string[];
}

/**
 * The values are plain objects, so the compiler doesn't check their shape.
 */
export interface PersonalizationValues {
  orderItemKey: string;
  personalizationValueRequestList: object[];
}

export interface OrderCancellation {
  /** Whether the cancellation takes effect at once. */
  autoCommitCancel: boolean;
  /**
   * Each item carries its own behaviour, sent as 0 for `WaiveFeesInRequestList` or 1 for
   * `KeepOnlyFeesInRequestList`, so the items of one cancellation can differ.
   */
  orderItemCancelRequestList: { orderItemKey: string; orderItemCancelWaiveBehavior: OrderItemCancelWaiveBehavior }[];
}

/**
 * The order is in `data`. `fetchOrder` stores null when the answer or its `data` is missing.
 */
type Order = TcAnswer<TravelCommerceOrder>;

/** The session's order: what the traveller buys besides the flights. */
@Injectable({ providedIn: 'root' })
export class TcOrderClient {
  /**
   * Has to come before the fields that call it, since their initializers run in the order written.
   */
  private readonly operation = tcOperations();

  /**
   * Among the service's methods only `fetchOrder`, which uses this, refreshes the store's copy.
   * Changes made through the other fields show up there after another read.
   */
  readonly tc_v1_order_get = this.operation<[], Order>({ route: 'GET /api/tc/v1/order', answers: true });
  /**
   * `syncBooking` emits a failure's message as a normal value, so an emission from it doesn't
   * prove that the sync succeeded.
   */
  readonly tc_v1_order_booking_sync_put = this.operation<[]>({ route: 'PUT /api/tc/v1/order/booking/sync' });
  readonly tc_v1_order_customer_put = this.operation<[OrderCustomer]>({ route: 'PUT /api/tc/v1/order/customer', takes: ['body'] });
  /**
   * Undefined arguments are left out of the URL, and without any the bare path is requested.
   * `false` is a value like any other: `resetOrder` sends `ProcessPayments=false`.
   */
  readonly tc_v1_order_initialize_post = this.operation<[culture?: string, currency?: string, processPayments?: boolean], Order>({
    route: 'POST /api/tc/v1/order/initialize',
    takes: ['CultureCode', 'CurrencyCode', 'ProcessPayments'],
  });
  /** Adds the item that the session quoted last. */
  readonly tc_v1_order_items_put = this.operation<[]>({ route: 'PUT /api/tc/v1/order/items' });
  /**
   * A missing key rejects the call before a request is sent, so the path never goes out with a
   * gap.
   */
  readonly tc_v1_order_items_itemKey_delete = this.operation<[itemKey: string]>({
    route: 'DELETE /api/tc/v1/order/items/{itemKey}',
    takes: ['itemKey'],
  });
  /**
   * The key is percent-encoded, so "a/b" becomes `a%2Fb` and stays one segment of the path.
   * `updateOrderParticipants` throws before it gets here if a participant has no key.
   */
  readonly tc_v1_order_items_itemKey_participants_put = this.operation<
    [itemKey: string, { orderItemParticipantList: TravelCommerceParticipant[] }]
  >({ route: 'PUT /api/tc/v1/order/items/{itemKey}/participants', takes: ['itemKey', 'body'] });
  readonly tc_v1_order_parameters_put = this.operation<[ItemParameters[]]>({ route: 'PUT /api/tc/v1/order/parameters', takes: ['body'] });
  /**
   * The service asks about one item and reads the first inner list, treating a missing one as
   * empty.
   */
  readonly tc_v1_order_personalizations_post = this.operation<[{ orderItemKeys: string[] }], TcAnswer<Personalization[][]>>({
    route: 'POST /api/tc/v1/order/personalizations',
    takes: ['body'],
    answers: true,
  });
  readonly tc_v1_order_validation_get = this.operation<[]>({ route: 'GET /api/tc/v1/order/validation', answers: true });

  // The app doesn't use these yet.
  readonly tc_v1_order_post = this.operation<[]>({ route: 'POST /api/tc/v1/order', answers: true });
  readonly tc_v1_order_patch = this.operation<[request: object]>({ route: 'PATCH /api/tc/v1/order', takes: ['body'], answers: true });
  readonly tc_v1_order_cancel_post = this.operation<[request: OrderCancellation]>({
    route: 'POST /api/tc/v1/order/cancel',
    takes: ['body'],
    answers: true,
  });
  /**
   * The result is wrapped in `TcAnswer` so that the service can take out `data`, whose shape stays
   * unchecked.
   */
  readonly tc_v1_order_customer_fieldValidation_get = this.operation<[], TcAnswer<unknown>>({
    route: 'GET /api/tc/v1/order/customer/fieldValidation',
    answers: true,
  });
  readonly tc_v1_order_email_itemToFriend_post = this.operation<[request: object]>({
    route: 'POST /api/tc/v1/order/email/itemToFriend',
    takes: ['body'],
    answers: true,
  });
  readonly tc_v1_order_items_itemKey_fees_get = this.operation<[itemKey: string]>({
    route: 'GET /api/tc/v1/order/items/{itemKey}/fees',
    takes: ['itemKey'],
    answers: true,
  });
  /**
   * The first two arguments fill the path from left to right, and the third is the body.
   */
  readonly tc_v1_order_items_itemKey_fees_feeKey_post = this.operation<[itemKey: string, feeKey: string, request: object]>({
    route: 'POST /api/tc/v1/order/items/{itemKey}/fees/{feeKey}',
    takes: ['itemKey', 'feeKey', 'body'],
  });
  readonly tc_v1_order_items_itemKey_fees_feeKey_delete = this.operation<[itemKey: string, feeKey: string]>({
    route: 'DELETE /api/tc/v1/order/items/{itemKey}/fees/{feeKey}',
    takes: ['itemKey', 'feeKey'],
    answers: true,
  });
  /**
   * A search, although it shares its path with `tc_v1_order_parameters_put`, which sends values.
   * Only the verb tells them apart.
   */
  readonly tc_v1_order_parameters_post = this.operation<[request: ParameterSearch]>({
    route: 'POST /api/tc/v1/order/parameters',
    takes: ['body'],
    answers: true,
  });
  /**
   * Differs from the next field in the version within its path, which is why the version is part
   * of the names.
   */
  readonly tc_v2_order_participants_fieldValidation_get = this.operation<[]>({
    route: 'GET /api/tc/v2/order/participants/fieldValidation',
    answers: true,
  });
  readonly tc_v1_order_participants_fieldValidation_get = this.operation<[]>({
    route: 'GET /api/tc/v1/order/participants/fieldValidation',
    answers: true,
  });
  readonly tc_v1_order_payments_post = this.operation<[request: object]>({ route: 'POST /api/tc/v1/order/payments', takes: ['body'] });
  readonly tc_v1_order_payments_paymentKey_delete = this.operation<[paymentKey: string]>({
    route: 'DELETE /api/tc/v1/order/payments/{paymentKey}',
    takes: ['paymentKey'],
  });
  readonly tc_v1_order_payments_types_get = this.operation<[]>({ route: 'GET /api/tc/v1/order/payments/types', answers: true });
  /**
   * Sends the chosen values, whereas the POST to the same path asks which extras are available.
   */
  readonly tc_v1_order_personalizations_put = this.operation<[request: PersonalizationValues[]]>({
    route: 'PUT /api/tc/v1/order/personalizations',
    takes: ['body'],
  });
  readonly tc_v1_order_transfer_nsk_put = this.operation<[]>({ route: 'PUT /api/tc/v1/order/transfer/nsk', answers: true });
}
