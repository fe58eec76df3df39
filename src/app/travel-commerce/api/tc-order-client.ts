import { Injectable } from '@angular/core';
import type { TravelCommerceOrder, TravelCommerceParticipant } from '../../core/model/booking/purchase';
import type { TcAnswer } from './tc-request';
import { tcOperations } from './tc-request';

/** An extra that can be had at the rental desk. */
export interface Personalization {
  description?: string | null;
  skuPersonalizationAvailabilityList?: { personalizationCode?: string | null; basePrice?: { amount?: number | null } | null }[] | null;
}

export interface ParameterValue {
  parameterCode: string;
  parameterDescription: string;
  value: string;
  parameterTypeCode: string;
}

export interface OrderCustomer extends TravelCommerceParticipant {
  countryCode: string;
}

interface ItemParameters {
  orderItemKey: string;
  orderItemOrderParticipantKey: string;
  parameterValueRequestList: ParameterValue[];
}

type Order = TcAnswer<TravelCommerceOrder>;

/** The order of the session: what is bought beside its flights. */
@Injectable({ providedIn: 'root' })
export class TcOrderClient {
  private readonly operation = tcOperations();

  readonly tc_v1_order_get = this.operation<[], Order>({ route: 'GET /api/tc/v1/order', answers: true });
  readonly tc_v1_order_booking_sync_put = this.operation<[]>({ route: 'PUT /api/tc/v1/order/booking/sync' });
  readonly tc_v1_order_customer_put = this.operation<[OrderCustomer]>({ route: 'PUT /api/tc/v1/order/customer', takes: ['body'] });
  readonly tc_v1_order_initialize_post = this.operation<[culture?: string, currency?: string, processPayments?: boolean], Order>({
    route: 'POST /api/tc/v1/order/initialize',
    takes: ['CultureCode', 'CurrencyCode', 'ProcessPayments'],
  });
  /** Adds what the session quoted last. */
  readonly tc_v1_order_items_put = this.operation<[]>({ route: 'PUT /api/tc/v1/order/items' });
  readonly tc_v1_order_items_itemKey_delete = this.operation<[itemKey: string]>({
    route: 'DELETE /api/tc/v1/order/items/{itemKey}',
    takes: ['itemKey'],
  });
  readonly tc_v1_order_items_itemKey_participants_put = this.operation<
    [itemKey: string, { orderItemParticipantList: TravelCommerceParticipant[] }]
  >({ route: 'PUT /api/tc/v1/order/items/{itemKey}/participants', takes: ['itemKey', 'body'] });
  readonly tc_v1_order_parameters_put = this.operation<[ItemParameters[]]>({ route: 'PUT /api/tc/v1/order/parameters', takes: ['body'] });
  readonly tc_v1_order_personalizations_post = this.operation<[{ orderItemKeys: string[] }], TcAnswer<Personalization[][]>>({
    route: 'POST /api/tc/v1/order/personalizations',
    takes: ['body'],
    answers: true,
  });
  readonly tc_v1_order_validation_get = this.operation<[]>({ route: 'GET /api/tc/v1/order/validation', answers: true });
}
