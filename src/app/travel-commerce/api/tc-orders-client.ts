/*
 * Describes the endpoints for existing orders as callable fields. Routes with `{orderKey}` name
 * the order they work on, while the singleton and list routes search for orders by filters.
 * `storeToSession` is the link to `TcOrderClient`: once an order is the session's, the fields of
 * that client work on it. Filters are matched by position, so one that isn't needed must be passed
 * as undefined to keep the later ones in place.
 */
import { Injectable } from '@angular/core';
import type { TravelCommerceOrder } from '../../core/model/booking/purchase';
import type { TcAnswer } from './tc-request';
import { tcOperations } from './tc-request';

/**
 * Each item is wrapped in an object of its own: `preCancel` turns the keys "x" and "y" into `[{
 * orderItemKey: 'x' }, { orderItemKey: 'y' }]`.
 */
export interface PreCancellation {
  orderItemPreCancelRequestList: { orderItemKey: string }[];
}

/**
 * Undefined leaves the filter out of the URL. Null isn't accepted, which is why `getOrder` turns
 * null names and locators into undefined first. It passes the booking's locator as
 * `externalRecordLocator`, the sixth value, and not as `recordLocator`.
 */
type Filter = string | undefined;

/** Works with existing orders, found by their key or by their booking. */
@Injectable({ providedIn: 'root' })
export class TcOrdersClient {
  /**
   * Keep this first: the fields below use it as soon as they are initialized.
   */
  private readonly operation = tcOperations();

  /** With `storeToSession` the order found becomes the session's. */
  readonly tc_v1_orders_singleton_get = this.operation<
    [
      orderId: Filter,
      recordLocator: Filter,
      customerKey: Filter,
      firstName: Filter,
      lastName: Filter,
      externalRecordLocator: Filter,
      storeToSession?: boolean,
    ],
    TcAnswer<TravelCommerceOrder>
  >({
    route: 'GET /api/tc/v1/orders/singleton',
    takes: ['OrderId', 'RecordLocator', 'CustomerKey', 'FirstName', 'LastName', 'ExternalRecordLocator', 'StoreToSession'],
    answers: true,
  });

  // The app doesn't use these yet.
  readonly tc_v1_orders_get = this.operation<
    [
      recordLocator?: string,
      customerKey?: string,
      firstName?: string,
      lastName?: string,
      emailAddress?: string,
      organizationCode?: string,
      commissionedUsername?: string,
      agentUsername?: string,
      beginDateCreated?: string,
      endDateCreated?: string,
      paymentTransactionStatus?: string,
      pageSize?: string,
      absolutePage?: string,
      queueCode?: string,
      locator?: string,
      externalRecordLocator?: string,
    ]
  >({
    route: 'GET /api/tc/v1/orders',
    takes: [
      'RecordLocator',
      'CustomerKey',
      'FirstName',
      'LastName',
      'EmailAddress',
      'OrganizationCode',
      'CommissionedUsername',
      'AgentUsername',
      'BeginDateCreated',
      'EndDateCreated',
      'PaymentTransactionStatus',
      'PageSize',
      'AbsolutePage',
      'QueueCode',
      'Locator',
      'ExternalRecordLocator',
    ],
    answers: true,
  });
  /**
   * The flag starts with a small letter here but with a capital in the singleton route. Names are
   * sent as written, so the two spellings aren't interchangeable.
   */
  readonly tc_v1_orders_orderKey_get = this.operation<[orderKey: string, storeToSession?: boolean], TcAnswer<TravelCommerceOrder>>({
    route: 'GET /api/tc/v1/orders/{orderKey}',
    takes: ['orderKey', 'storeToSession'],
    answers: true,
  });
  readonly tc_v1_orders_orderKey_email_orderDetails_get = this.operation<[orderKey: string]>({
    route: 'GET /api/tc/v1/orders/{orderKey}/email/orderDetails',
    takes: ['orderKey'],
    answers: true,
  });
  /**
   * `takes` follows the arguments, not the URL: the status is a query filter but comes first in
   * the call. As a required argument ahead of the keys, it must be given as undefined when there
   * is none.
   */
  readonly tc_v1_orders_orderKey_items_itemKey_fulfillmentStatus_patch = this.operation<
    [fulfillmentStatusCode: string | undefined, orderKey: string, itemKey: string]
  >({
    route: 'PATCH /api/tc/v1/orders/{orderKey}/items/{itemKey}/fulfillmentStatus',
    takes: ['FulfillmentStatusCode', 'orderKey', 'itemKey'],
  });
  readonly tc_v1_orders_orderKey_notes_post = this.operation<[orderKey: string, request: object]>({
    route: 'POST /api/tc/v1/orders/{orderKey}/notes',
    takes: ['orderKey', 'body'],
  });
  /**
   * Both keys are needed, because a note is addressed within its order.
   */
  readonly tc_v1_orders_orderKey_notes_noteKey_delete = this.operation<[orderKey: string, noteKey: string]>({
    route: 'DELETE /api/tc/v1/orders/{orderKey}/notes/{noteKey}',
    takes: ['orderKey', 'noteKey'],
    answers: true,
  });
  readonly tc_v1_orders_orderKey_payments_status_get = this.operation<[orderKey: string]>({
    route: 'GET /api/tc/v1/orders/{orderKey}/payments/status',
    takes: ['orderKey'],
    answers: true,
  });
  /**
   * Finds the order by its key, whereas `tc_v1_order_cancel_post` cancels items of the session's
   * order. To use both on one order, it must also be the session's.
   */
  readonly tc_v1_orders_orderKey_preCancel_post = this.operation<[orderKey: string, request: PreCancellation]>({
    route: 'POST /api/tc/v1/orders/{orderKey}/preCancel',
    takes: ['orderKey', 'body'],
    answers: true,
  });
  readonly tc_v1_orders_orderKey_queues_get = this.operation<[orderKey: string]>({
    route: 'GET /api/tc/v1/orders/{orderKey}/queues',
    takes: ['orderKey'],
    answers: true,
  });
  /**
   * Shares its path with the GET above. The queue is described in the body here, while the DELETE
   * below names it by its code in the path.
   */
  readonly tc_v1_orders_orderKey_queues_post = this.operation<[orderKey: string, request: object]>({
    route: 'POST /api/tc/v1/orders/{orderKey}/queues',
    takes: ['orderKey', 'body'],
    answers: true,
  });
  readonly tc_v1_orders_orderKey_queues_queueCode_delete = this.operation<[orderKey: string, queueCode: string]>({
    route: 'DELETE /api/tc/v1/orders/{orderKey}/queues/{queueCode}',
    takes: ['orderKey', 'queueCode'],
    answers: true,
  });
  readonly tc_v1_orders_orderKey_sync_get = this.operation<[orderKey: string]>({
    route: 'GET /api/tc/v1/orders/{orderKey}/sync',
    takes: ['orderKey'],
    answers: true,
  });
  /**
   * Extends the path of the previous field by the item's key, so this one can't be called without
   * an item.
   */
  readonly tc_v1_orders_orderKey_sync_orderItemKey_get = this.operation<[orderKey: string, orderItemKey: string]>({
    route: 'GET /api/tc/v1/orders/{orderKey}/sync/{orderItemKey}',
    takes: ['orderKey', 'orderItemKey'],
    answers: true,
  });
  /**
   * Lies under `orders/items`, so the item's key is enough and no order key is taken. The culture
   * is optional, and 'en-US' is sent as `?cultureCode=en-US`.
   */
  readonly tc_v1_orders_items_itemKey_images_get = this.operation<[itemKey: string, cultureCode?: string]>({
    route: 'GET /api/tc/v1/orders/items/{itemKey}/images',
    takes: ['itemKey', 'cultureCode'],
    answers: true,
  });
}
