import { Location } from '@angular/common';
import { inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Params } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, from, map, of, switchMap, tap } from 'rxjs';
import { SearchEvents } from '../../core/analytics/search/search-events';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { NewTrip } from '../../core/booking/new-trip';
import { LoyaltyFilter } from '../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { MobileBookingRoutes, MobileOtherRoutes } from '../../core/navigation/routes';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { afterPaint } from '../../ui/after-paint';
import { FlexibleSearchService } from './flexible/flexible-search-service';
import { SearchService } from './search-service';

/** Pages where the traveller only looks at flights. */
const LOOKING = [MobileBookingRoutes.Outbound, MobileBookingRoutes.FlexibleSearch];

/** Takes the traveller from a completed search form to the flights. */
@Injectable({ providedIn: 'root' })
export class SearchStart {
  private readonly searches = inject(SearchService);
  private readonly bookingReset = inject(BookingResetService);
  private readonly newTrip = inject(NewTrip);
  private readonly session = inject(SessionService);
  private readonly analytics = inject(SearchEvents);
  private readonly refusal = failureMessage();
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  readonly isSearching = signal(false);
  private readonly flexibleDatesSelected = toSignal(inject(FlexibleSearchService).flexibleDatesSelected$, { requireSync: true });

  /**
   * Shows the flights of a search from the search page, which begins another trip. Deletes what was entered for the former one as soon as it
   * is subscribed. Emits once the flights are shown; completes without a value if that fails.
   */
  search(request: AvailabilityRequest, isPastSearch = false): Observable<unknown> {
    return defer(() => {
      if (!this.isSearching()) this.endFormerTrip();
      return this.start(request, isPastSearch, () => this.openResults(request));
    });
  }

  /** Does the same for a search that is changed later in the booking. Drops the flights so far, but keeps what the travellers have entered. */
  searchAnew(request: AvailabilityRequest, isPastSearch = false): Observable<unknown> {
    return this.start(request, isPastSearch, () => this.navigateToAvailability(request));
  }

  private start(request: AvailabilityRequest, recentSearchSelected: boolean, show: () => Observable<unknown>) {
    return defer(() => {
      if (this.isSearching()) return EMPTY;
      this.isSearching.set(true);
      this.refusal.close();
      this.analytics.sendFlightSearchSubmitted(request, {
        flexibleSearch: this.flexibleDatesSelected(),
        bookWithPoints: request.filters?.loyalty === LoyaltyFilter.PointsOnly,
        recentSearchSelected,
      });
      // Lets the button respond first, because rendering the next page blocks the screen.
      return from(new Promise<void>(afterPaint)).pipe(
        switchMap(() => this.searches.persistSearchRequest(request)),
        switchMap(show),
        catchError(() => {
          this.refusal.tell("We couldn't start your search. Please try again.");
          return EMPTY;
        }),
        finalize(() => this.isSearching.set(false)),
      );
    });
  }

  /** After a new start, the session may still have the former trip's booking, whose countdown would end the next trip. */
  private endFormerTrip() {
    if (this.session.hasBookingInState && !this.store.commitUnderWay.value) void this.bookingReset.letGo();
    this.newTrip.end();
  }

  /** With flexible dates, the fare calendar comes before the flights. */
  private get target() {
    return this.flexibleDatesSelected() ? MobileBookingRoutes.FlexibleSearch : MobileBookingRoutes.Outbound;
  }

  private navigateToAvailability(request: AvailabilityRequest) {
    const extras: Params = request.codes?.sourceOrganization ? { travelPro: 'true' } : {};
    // Travellers can look at other flights without losing their trip. The later pages only support one trip.
    if (LOOKING.some((route) => this.router.url.startsWith(route))) return this.openResults(request, extras);
    return this.dropTrip().pipe(switchMap(() => this.openResults(request, extras)));
  }

  private openResults(request: AvailabilityRequest, extras: Params = {}) {
    const queryParams = { ...this.searches.getAvailability(request), ...extras };
    const address = this.router.serializeUrl(this.router.createUrlTree([this.target], { queryParams }));
    // The results load when their address changes. To repeat the same search, the address is cleared first.
    const isShown = address === this.router.url;
    const cleared = isShown ? this.router.navigate([this.target], { skipLocationChange: true }) : Promise.resolve(true);
    return from(cleared.then(() => this.router.navigateByUrl(address)));
  }

  /** The earlier pages belonged to the dropped trip, so going back now leads to the home page. */
  private dropTrip(): Observable<void> {
    return (this.store.snapshot().booking ? this.resetBooking() : of(undefined)).pipe(
      tap(() => this.location.replaceState(MobileOtherRoutes.Home, '', this.location.getState())),
    );
  }

  private resetBooking() {
    return this.bookingReset.resetBooking().pipe(
      map(({ data }) => {
        if (!data?.bookingReset) throw new Error('The booking was not discarded.');
      }),
    );
  }
}
