import { computed, inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, of, tap } from 'rxjs';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { Availability } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { inCurrency } from '../../../core/model/flights/availability-request';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { isSameSearch } from '../../search/past-searches';

export interface PricedAvailability {
  availability: Availability;
  /** The same flights at the prices of guests without the airline's credit card; null when those are the same, or unknown. */
  preDiscountAvailability: Availability | null;
}

interface SearchInHand {
  request: AvailabilityRequest | null;
  currency: LoyaltyFilter;
  /** At prices in the currency named beside it. That of the search is another one while its prices are on their way. */
  found: (PricedAvailability & { currency: LoyaltyFilter }) | null;
}

/** The same search goes on in the currency that it had. No address tells that. */
export function inCurrencyOf(kept: AvailabilityRequest | null, request: AvailabilityRequest): AvailabilityRequest {
  const loyalty = kept && isSameSearch(kept, request) ? kept.filters?.loyalty : undefined;
  return loyalty ? inCurrency(request, loyalty) : request;
}

/**
 * The search in hand: what is asked, with which codes and in which currency, and what was found. A tab of a browser finds its own again
 * after a reload or a login.
 */
@Injectable({ providedIn: 'root' })
export class SearchRecord {
  private readonly storage = inject(StorageService);

  private readonly asked = signal<AvailabilityRequest | null>(null);
  private readonly paidIn = signal(LoyaltyFilter.MonetaryOnly);
  private readonly answer = signal<SearchInHand['found']>(null);
  /** Whether the traveller looks for a new trip. The flights for a booked one are looked for beside it. */
  private readonly isOwn = signal(true);
  /** Only a start reads it from the device. */
  private last?: AvailabilityRequest | null;

  readonly currency = this.paidIn.asReadonly();
  readonly found = this.answer.asReadonly();
  /** Holds codes and currency: whoever is given it can search the same flights at the same prices. */
  readonly request = computed(() => {
    const request = this.asked();
    return request && inCurrency(request, this.paidIn());
  });

  /** Null also while the search in hand is for other flights of a booked trip: nobody buys a new one by it. */
  readonly ownRequest = computed(() => (this.isOwn() ? this.request() : null));

  /** Begins another search. Without a currency of its own it is in that of the one before. */
  begin(request: AvailabilityRequest, isOwn = true) {
    this.isOwn.set(isOwn);
    this.write({ request, currency: request.filters?.loyalty ?? this.currency() });
  }

  /** The one way in which the search in hand changes. */
  write({ request, currency, found }: Partial<SearchInHand>) {
    if (request !== undefined) this.asked.set(request);
    if (currency !== undefined) this.paidIn.set(currency);
    if (found !== undefined) this.answer.set(found);
    const inHand = this.request();
    // A trip that was sold leaves its search with the tab: it may still be changed.
    if ((request || currency) && inHand && this.isOwn()) this.keep(inHand);
  }

  /** Makes a search the one that this tab takes up next. */
  keep(request: AvailabilityRequest): Observable<void> {
    this.last = request;
    return this.storage.setItem(AppStorageKey.AvailabilityRequest, request);
  }

  /** The last search of this tab; null after its end. */
  kept(): Observable<AvailabilityRequest | null> {
    if (this.last !== undefined) return of(this.last);
    return this.storage.getItem<AvailabilityRequest>(AppStorageKey.AvailabilityRequest).pipe(
      catchError(() => of(null)),
      tap((kept) => (this.last = kept)),
    );
  }

  /** Whoever begins anew takes up nothing. */
  forget() {
    this.last = null;
    this.storage.removeItem(AppStorageKey.AvailabilityRequest);
  }
}
