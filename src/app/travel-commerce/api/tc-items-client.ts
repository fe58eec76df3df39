/*
 * Describes the item endpoints of travel commerce as callable fields. An entry in `takes` names
 * the argument at the same position: a name that stands in braces in the route fills that part of
 * the path, `body` is sent as JSON, and other names become query filters. The argument tuple and
 * `takes` must therefore keep the same order. Searching comes first, then quoting, and the order
 * client adds what was quoted.
 */
import { Injectable } from '@angular/core';
import type { CarAvailability, CarAvailabilityRequest, CarQuote, CarQuoteRequest } from './car-availability';
import type { TcAnswer } from './tc-request';
import { tcOperations } from './tc-request';

/** Searches travel commerce for items, and requests their prices. */
@Injectable({ providedIn: 'root' })
export class TcItemsClient {
  /**
   * Must stay above the fields below: class fields are set up from top to bottom, and these call
   * `operation` while the client is being constructed.
   */
  private readonly operation = tcOperations();

  readonly tc_v1_items_available_post = this.operation<[CarAvailabilityRequest], TcAnswer<CarAvailability>>({
    route: 'POST /api/tc/v1/items/available',
    takes: ['body'],
    answers: true,
  });
  /**
   * The order of calls matters: `tc_v1_order_items_put` takes no key, so the wanted car must be
   * the last one quoted before it runs.
   */
  readonly tc_v1_items_quote_post = this.operation<[CarQuoteRequest], TcAnswer<CarQuote>>({
    route: 'POST /api/tc/v1/items/quote',
    takes: ['body'],
    answers: true,
  });

  // The app doesn't use these yet.
  readonly tc_v1_items_itemAvailabilityKey_images_get = this.operation<[itemAvailabilityKey: string, cultureCode?: string]>({
    route: 'GET /api/tc/v1/items/{itemAvailabilityKey}/images',
    takes: ['itemAvailabilityKey', 'cultureCode'],
    answers: true,
  });
  /**
   * Filters are sent as spelled in `takes`, capitals included. The values `undefined, 'en-US'`
   * give `?CultureCode=en-US`.
   */
  readonly tc_v1_items_crossSells_get = this.operation<[orderItemKey?: string, cultureCode?: string, currencyCode?: string]>({
    route: 'GET /api/tc/v1/items/crossSells',
    takes: ['OrderItemKey', 'CultureCode', 'CurrencyCode'],
    answers: true,
  });
  readonly tc_v1_items_paymentTypes_post = this.operation<[request: object]>({
    route: 'POST /api/tc/v1/items/paymentTypes',
    takes: ['body'],
    answers: true,
  });
  /**
   * Both codes can be undefined but not left out, because the required body follows them.
   */
  readonly tc_v1_items_quote_convertRequestFromOrderItem_post = this.operation<
    [currencyCode: string | undefined, companyCode: string | undefined, request: object]
  >({ route: 'POST /api/tc/v1/items/quote/convertRequestFromOrderItem', takes: ['currencyCode', 'companyCode', 'body'], answers: true });
  readonly tc_v1_items_quoteDirect_post = this.operation<[request: object]>({
    route: 'POST /api/tc/v1/items/quoteDirect',
    takes: ['body'],
    answers: true,
  });
  readonly tc_v1_items_recentlyViewed_get = this.operation<[]>({ route: 'GET /api/tc/v1/items/recentlyViewed', answers: true });
  readonly tc_v1_items_skus_post = this.operation<[request: object]>({
    route: 'POST /api/tc/v1/items/skus',
    takes: ['body'],
    answers: true,
  });
  readonly tc_v1_items_upSells_get = this.operation<[orderItemKey?: string, cultureCode?: string, currencyCode?: string]>({
    route: 'GET /api/tc/v1/items/upSells',
    takes: ['OrderItemKey', 'CultureCode', 'CurrencyCode'],
    answers: true,
  });
}
