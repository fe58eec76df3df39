import type { WritableSignal } from '@angular/core';
import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, ignoreElements, merge, of, Subject, switchMap, takeUntil, tap, throwError } from 'rxjs';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import type { BuddyDiscount } from '../../../core/model/money/buddy-discount';
import { StoreService } from '../../../core/state/store-service';
import { withBuddyDiscount } from '../fares/prices';
import { LowFareEstimatesCacheService } from '../low-fares/low-fare-estimates-cache-service';
import { CardholderService } from './cardholder-service';
import type { Results } from './kept-results';
import { KeptResults } from './kept-results';
import type { PricedAvailability } from './search-record';
import { SearchRecord } from './search-record';

export interface LoadOptions {
  /** The guests of a booking that is being changed. */
  passengerKeys?: readonly string[];
  buddyDiscount?: Pick<BuddyDiscount, 'discountPercentage'> | null;
  /** Finds nothing, rather than going over to dollars, on days without a fare in points. */
  keepsCurrency?: boolean;
}

const NO_POINTS_FARES = new Error('Nothing is sold in points.');

/** Loads what the search in hand finds, in dollars or in points, and keeps both. What the traveller asked last counts. */
@Injectable({ providedIn: 'root' })
export class FlightLoads {
  private readonly record = inject(SearchRecord);
  private readonly cardholder = inject(CardholderService);
  private readonly estimates = inject(LowFareEstimatesCacheService);
  private readonly store = inject(StoreService);

  private readonly searching = signal(false);
  private readonly repricing = signal(false);
  readonly isSearching = this.searching.asReadonly();
  /** The flights are there, and their prices are on their way. */
  readonly isRepricing = this.repricing.asReadonly();
  options: LoadOptions = {};
  private readonly newerLoad = new Subject<void>();
  private readonly kept = new KeptResults();

  /** Searches flights, once `prepare` has made the search ready. */
  search(loadLowFares: boolean, prepare: () => Observable<unknown> = () => of(null)): Observable<PricedAvailability> {
    return this.asNewest(this.searching, () => prepare().pipe(switchMap(() => this.load(this.searching, loadLowFares))));
  }

  /** Brings the same flights in the search's currency: as they were kept, or anew. */
  reprice(loadLowFares: boolean): Observable<PricedAvailability> {
    return this.asNewest(this.repricing, () => {
      const { availability, preDiscountAvailability = null, outboundLowFares, inboundLowFares } = this.in(this.record.currency());
      const hasLowFares = outboundLowFares?.length && (!this.record.request()?.endDate || inboundLowFares?.length);
      if (!availability || !hasLowFares) return this.load(this.repricing, loadLowFares);
      this.store.availabilitySubject.next(availability);
      this.showLowFares();
      return of(this.take({ availability, preDiscountAvailability }, this.record.currency()));
    });
  }

  /** The last results in a currency. */
  in(currency: LoyaltyFilter): Results {
    return this.kept.in(currency);
  }

  showLowFares() {
    const currency = this.record.currency();
    this.estimates.show(this.in(currency), currency === LoyaltyFilter.PointsOnly);
  }

  /** Ends what is on its way. */
  stop() {
    this.newerLoad.next();
  }

  /** Forgets the results kept in both currencies. */
  clear() {
    this.kept.clear();
  }

  private asNewest<T>(isLoading: WritableSignal<boolean>, work: () => Observable<T>): Observable<T> {
    return defer(() => {
      this.stop();
      isLoading.set(true);
      return work().pipe(
        takeUntil(this.newerLoad),
        finalize(() => isLoading.set(false)),
      );
    });
  }

  private load(isLoading: WritableSignal<boolean>, loadLowFares: boolean): Observable<PricedAvailability> {
    const [request, currency] = [this.record.request(), this.record.currency()];
    if (!request) return throwError(() => new Error('this.availabilityRequest was not populated'));
    isLoading.set(true);
    const flights = this.findFlights(request, currency).pipe(
      // The days around may take longer.
      finalize(() => isLoading.set(false)),
    );
    return merge(flights, loadLowFares ? this.loadLowFares(request, currency) : EMPTY).pipe(
      catchError((error: unknown) => {
        if (error !== NO_POINTS_FARES) return throwError(() => error);
        this.record.write({ currency: LoyaltyFilter.MonetaryOnly });
        return this.load(isLoading, loadLowFares);
      }),
    );
  }

  private findFlights(request: AvailabilityRequest, currency: LoyaltyFilter): Observable<PricedAvailability> {
    const { passengerKeys = [], buddyDiscount, keepsCurrency } = this.options;
    const asked = { ...request };
    return this.cardholder.getAvailability(asked, passengerKeys).pipe(
      switchMap((found) => {
        // A search that fails is made again without its codes. The trip must be sold as it was found.
        if (asked.codes !== request.codes) this.record.write({ request: { ...request, codes: asked.codes } });
        const hasFares = !!found.availability.faresAvailable?.length;
        if (!hasFares && currency === LoyaltyFilter.PointsOnly && !keepsCurrency) return throwError(() => NO_POINTS_FARES);
        if (buddyDiscount) {
          const guests = request.passengers.types.reduce((sum, { count }) => sum + count, 0);
          found.availability = withBuddyDiscount(found.availability, buddyDiscount.discountPercentage, guests);
          this.store.availabilitySubject.next(found.availability);
        }
        this.kept.keep(currency, found);
        return of(this.take(found, currency));
      }),
    );
  }

  private take(found: PricedAvailability, currency: LoyaltyFilter) {
    this.record.write({ found: { ...found, currency } });
    return found;
  }

  private loadLowFares(request: AvailabilityRequest, currency: LoyaltyFilter): Observable<never> {
    return this.estimates.load(request, currency === LoyaltyFilter.PointsOnly).pipe(
      tap((found) => this.kept.keep(currency, found)),
      ignoreElements(),
    );
  }
}
