import { Injectable } from '@angular/core';
import type { CarAvailability, CarAvailabilityRequest, CarQuote, CarQuoteRequest } from './car-availability';
import type { TcAnswer } from './tc-request';
import { tcOperations } from './tc-request';

/** Searches travel commerce for what it sells, and asks for prices. */
@Injectable({ providedIn: 'root' })
export class TcItemsClient {
  private readonly operation = tcOperations();

  readonly tc_v1_items_available_post = this.operation<[CarAvailabilityRequest], TcAnswer<CarAvailability>>({
    route: 'POST /api/tc/v1/items/available',
    takes: ['body'],
    answers: true,
  });
  readonly tc_v1_items_quote_post = this.operation<[CarQuoteRequest], TcAnswer<CarQuote>>({
    route: 'POST /api/tc/v1/items/quote',
    takes: ['body'],
    answers: true,
  });
}
