import { Injectable } from '@angular/core';
import type { TravelCommerceOrder } from '../../core/model/booking/purchase';
import type { TcAnswer } from './tc-request';
import { tcOperations } from './tc-request';

type Filter = string | undefined;

/** Orders that exist already, by their key or by their booking. */
@Injectable({ providedIn: 'root' })
export class TcOrdersClient {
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
}
