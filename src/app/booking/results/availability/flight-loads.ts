/*
 * Runs flight searches and changes of currency, and puts the flights into the kept results of
 * their currency and then into the search record. Both kinds of work go through asNewest, which
 * ends the one before. Unless kept results will do, they continue to load, which fetches flights
 * and, if asked, the prices of nearby days side by side. A points search without fares is repeated
 * in dollars unless the options forbid it. The options are read when flights are requested, so
 * they must be set before that.
 */
import type { WritableSignal } from '@angular/core';
import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, ignoreElements, merge, of, Subject, switchMap, takeUntil, tap, throwError } from 'rxjs';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { Availability } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import type { BuddyDiscount } from '../../../core/model/money/buddy-discount';
import { StoreService } from '../../../core/state/store-service';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { withBuddyDiscount } from '../fares/prices';
import { LowFareEstimatesCacheService } from '../low-fares/low-fare-estimates-cache-service';
import { CardholderService } from './cardholder-service';
import type { Results } from './kept-results';
import { KeptResults } from './kept-results';
import type { PricedAvailability } from './search-record';
import { SearchRecord } from './search-record';

export interface LoadOptions {
  /** The guests of the booking being changed. */
  passengerKeys?: readonly string[];
  buddyDiscount?: Pick<BuddyDiscount, 'discountPercentage'> | null;
  /** On a day without points fares, finds nothing and stays in points. Without this option, the search switches to dollars. */
  keepsCurrency?: boolean;
}

/**
 * Recognised by identity in load, so it has to stay one shared object.
 */
const NO_POINTS_FARES = new Error('Nothing is sold in points.');

/** Loads the results of the current search and keeps them in both currencies. The latest request wins. */
@Injectable({ providedIn: 'root' })
export class FlightLoads {
  private readonly record = inject(SearchRecord);
  private readonly cardholder = inject(CardholderService);
  private readonly estimates = inject(LowFareEstimatesCacheService);
  private readonly store = inject(StoreService);
  private readonly notifications = inject(NotificationService);

  private readonly searching = signal(false);
  private readonly repricing = signal(false);
  readonly isSearching = this.searching.asReadonly();
  /** Whether prices for flights already found are loading. */
  readonly isRepricing = this.repricing.asReadonly();
  options: LoadOptions = {};
  /**
   * An emission ends the running load, which then completes without an error.
   */
  private readonly newerLoad = new Subject<void>();
  private readonly kept = new KeptResults();

  /** Searches for flights after `prepare` has completed the request. */
  search(loadLowFares: boolean, prepare: () => Observable<unknown> = () => of(null)): Observable<PricedAvailability> {
    // Preparation runs inside asNewest too, so a newer load also cancels it. The request is read
    // only once prepare emits; if that completes without a value, no search starts.
    return this.asNewest(this.searching, () => prepare().pipe(switchMap(() => this.load(this.searching, loadLowFares))));
  }

  /** Loads the same flights in the search's currency, from the stored results if possible. */
  reprice(loadLowFares: boolean): Observable<PricedAvailability> {
    return this.asNewest(this.repricing, () => {
      const { availability, preDiscountAvailability = null, outboundLowFares, inboundLowFares } = this.in(this.record.currency());
      // Kept flights are reused only along with low fares for the outbound journey and, if there
      // is an end date, for the return. An empty list counts as missing.
      const hasLowFares = outboundLowFares?.length && (!this.record.request()?.endDate || inboundLowFares?.length);
      if (!availability || !hasLowFares) return this.load(this.repricing, loadLowFares);
      // No search runs on this path, so the store has to be given the kept flights here.
      this.store.availabilitySubject.next(availability);
      this.showLowFares();
      return of(this.take({ availability, preDiscountAvailability }, this.record.currency()));
    });
  }

  in(currency: LoyaltyFilter): Results {
    return this.kept.in(currency);
  }

  showLowFares() {
    const currency = this.record.currency();
    this.estimates.show(this.in(currency), currency === LoyaltyFilter.PointsOnly);
  }

  stop() {
    this.newerLoad.next();
  }

  /** Drops the stored results in both currencies. */
  clear() {
    this.kept.clear();
  }

  private asNewest<T>(isLoading: WritableSignal<boolean>, work: () => Observable<T>): Observable<T> {
    return defer(() => {
      // Stopping comes first because the older load clears its flag as it ends, and that may be
      // the same flag. The new load listens to newerLoad only afterwards, so it doesn't stop
      // itself.
      this.stop();
      isLoading.set(true);
      return work().pipe(
        takeUntil(this.newerLoad),
        finalize(() => isLoading.set(false)),
      );
    });
  }

  private load(isLoading: WritableSignal<boolean>, loadLowFares: boolean): Observable<PricedAvailability> {
    // Read once, so that flights and nearby days are searched with the same request and currency.
    const [request, currency] = [this.record.request(), this.record.currency()];
    if (!request) return throwError(() => new Error('this.availabilityRequest was not populated'));
    isLoading.set(true);
    const flights = this.findFlights(request, currency).pipe(
      // The prices of nearby days may take longer.
      finalize(() => isLoading.set(false)),
    );
    // The low fares emit nothing, so subscribers receive only flights, but the stream stays open
    // until both have finished.
    return merge(flights, loadLowFares ? this.loadLowFares(request, currency) : EMPTY).pipe(
      catchError((error: unknown) => {
        if (error !== NO_POINTS_FARES) return throwError(() => error);
        // Must be written before the retry, which reads the currency from the record. A search in
        // dollars doesn't raise NO_POINTS_FARES, so it isn't repeated again.
        this.record.write({ currency: LoyaltyFilter.MonetaryOnly });
        return this.load(isLoading, loadLowFares).pipe(tap(({ availability }) => this.explainDollars(availability)));
      }),
    );
  }

  /** If nothing is sold in dollars either, the page says so. */
  private explainDollars({ faresAvailable }: Availability) {
    if (!faresAvailable?.length) return;
    const text = "These flights aren't sold in TavroPoints, so their prices are in dollars.";
    void this.notifications.showNotification(text, { type: NotificationType.Info, timeout: 5000 });
  }

  private findFlights(request: AvailabilityRequest, currency: LoyaltyFilter): Observable<PricedAvailability> {
    const { passengerKeys = [], buddyDiscount, keepsCurrency } = this.options;
    // A copy, so that codes removed during the search show up as a difference below and the
    // recorded request isn't changed in place.
    const asked = { ...request };
    return this.cardholder.getAvailability(asked, passengerKeys).pipe(
      switchMap((found) => {
        // If a search fails with its codes, it is repeated without them. The trip must then be sold without them too.
        if (asked.codes !== request.codes) this.record.write({ request: { ...request, codes: asked.codes } });
        const hasFares = !!found.availability.faresAvailable?.length;
        // Fails before anything is kept, so the empty answer isn't reused later. With
        // keepsCurrency, it is kept like any other.
        if (!hasFares && currency === LoyaltyFilter.PointsOnly && !keepsCurrency) return throwError(() => NO_POINTS_FARES);
        if (buddyDiscount) {
          // Infants have their own count in the request and aren't in this sum: 2 adults and 1
          // child give 3.
          const guests = request.passengers.types.reduce((sum, { count }) => sum + count, 0);
          found.availability = withBuddyDiscount(found.availability, buddyDiscount.discountPercentage, guests);
          // Replaces the undiscounted prices that the search put into the store. The kept results
          // hold the discounted ones as well, so reprice doesn't apply the discount again.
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

  /**
   * The prices go into the kept results as they arrive and not to the subscriber, who expects only
   * flights.
   */
  private loadLowFares(request: AvailabilityRequest, currency: LoyaltyFilter): Observable<never> {
    return this.estimates.load(request, currency === LoyaltyFilter.PointsOnly).pipe(
      tap((found) => this.kept.keep(currency, found)),
      ignoreElements(),
    );
  }
}
