import { computed, inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, merge, of, tap } from 'rxjs';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { Availability } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { inCurrency } from '../../../core/model/flights/availability-request';
import { StoreService } from '../../../core/state/store-service';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { isSameSearch } from '../../search/past-searches';

export interface PricedAvailability {
  availability: Availability;
  /** The same flights at prices without the airline's credit card; null if those are the same or unknown. */
  preDiscountAvailability: Availability | null;
}

interface SearchInHand {
  request: AvailabilityRequest | null;
  currency: LoyaltyFilter;
  /** The currency is that of the results. It differs from the search's own while new prices are loading. */
  found: (PricedAvailability & { currency: LoyaltyFilter }) | null;
}

/** Keeps the currency if the search is the same one as before, because the address doesn't include it. */
export function inCurrencyOf(kept: AvailabilityRequest | null, request: AvailabilityRequest): AvailabilityRequest {
  const loyalty = kept && isSameSearch(kept, request) ? kept.filters?.loyalty : undefined;
  return loyalty ? inCurrency(request, loyalty) : request;
}

/**
 * The current search: the request, its codes and currency, and the results. A browser tab finds its own search again after a reload or a
 * login.
 */
@Injectable({ providedIn: 'root' })
export class SearchRecord {
  private readonly storage = inject(StorageService);

  private readonly asked = signal<AvailabilityRequest | null>(null);
  private readonly paidIn = signal(LoyaltyFilter.MonetaryOnly);
  private readonly answer = signal<SearchInHand['found']>(null);
  /** Whether the traveller is looking for a new trip, and not for other flights on a booked one. */
  private readonly isOwn = signal(true);
  /** Read from the device only after a start, a log-out or a login. */
  private last?: AvailabilityRequest | null;

  readonly currency = this.paidIn.asReadonly();
  readonly found = this.answer.asReadonly();
  /** Includes the codes and the currency, so that the same flights can be found at the same prices. */
  readonly request = computed(() => {
    const request = this.asked();
    return request && inCurrency(request, this.paidIn());
  });

  /** Null while the current search is for other flights on a booked trip, since that search can't lead to a new booking. */
  readonly ownRequest = computed(() => (this.isOwn() ? this.request() : null));

  constructor() {
    const { onLogOut$, customerNumber$ } = inject(StoreService);
    // The search on the device is removed if it was another member's.
    merge(onLogOut$, customerNumber$).subscribe(() => (this.last = undefined));
  }

  /** Starts another search. If the request has no currency, the one of the previous search is kept. */
  begin(request: AvailabilityRequest, isOwn = true) {
    this.isOwn.set(isOwn);
    this.write({ request, currency: request.filters?.loyalty ?? this.currency() });
  }

  /** All changes to the current search go through here. */
  write({ request, currency, found }: Partial<SearchInHand>) {
    if (request !== undefined) this.asked.set(request);
    if (currency !== undefined) this.paidIn.set(currency);
    if (found !== undefined) this.answer.set(found);
    const inHand = this.request();
    // Stays stored after the trip is sold, because the traveller may still change the search.
    if ((request || currency) && inHand && this.isOwn()) this.keep(inHand);
  }

  /** Stores a search to continue with in this tab. */
  keep(request: AvailabilityRequest): Observable<void> {
    this.last = request;
    return this.storage.setItem(AppStorageKey.AvailabilityRequest, request);
  }

  /** The last search of this tab; null after it has ended. */
  kept(): Observable<AvailabilityRequest | null> {
    if (this.last !== undefined) return of(this.last);
    return this.storage.getItem<AvailabilityRequest>(AppStorageKey.AvailabilityRequest).pipe(
      catchError(() => of(null)),
      tap((kept) => (this.last = kept)),
    );
  }

  /** Ends the search, so that the next one starts from nothing. */
  forget() {
    this.last = null;
    this.storage.removeItem(AppStorageKey.AvailabilityRequest);
  }
}
