import { inject, Injectable } from '@angular/core';
import { begun } from '../../platform/storage/storage-service';
import type { CarAvailabilityRequest, CarQuoteRequest } from './car-availability';
import { TcItemsClient } from './tc-items-client';

/** Finds and prices rental cars. Each call sends one request at once, however many subscribe to its answer. */
@Injectable({ providedIn: 'root' })
export class TcItemsService {
  private readonly client = inject(TcItemsClient);

  fetchAvailability(request: CarAvailabilityRequest) {
    return begun(this.client.tc_v1_items_available_post(request));
  }

  /** The session remembers its last quote, and adds that car to the order. */
  fetchQuote(request: CarQuoteRequest) {
    return begun(this.client.tc_v1_items_quote_post(request));
  }
}
