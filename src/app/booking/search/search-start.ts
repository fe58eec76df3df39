import { Location } from '@angular/common';
import { inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Params } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, finalize, from, map, of, switchMap, tap } from 'rxjs';
import { SearchEvents } from '../../core/analytics/search/search-events';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { LoyaltyFilter } from '../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { MobileBookingRoutes, MobileOtherRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { afterPaint } from '../../ui/after-paint';
import { FlexibleSearchService } from './flexible/flexible-search-service';
import { SearchService } from './search-service';

/** Where flights are only looked at. */
const LOOKING = [MobileBookingRoutes.Outbound, MobileBookingRoutes.FlexibleSearch];

/** Takes the traveller from a filled-in search to its flights. */
@Injectable({ providedIn: 'root' })
export class SearchStart {
  private readonly searches = inject(SearchService);
  private readonly bookingReset = inject(BookingResetService);
  private readonly analytics = inject(SearchEvents);
  private readonly notifications = inject(NotificationService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  readonly isSearching = signal(false);
  private readonly flexibleDatesSelected = toSignal(inject(FlexibleSearchService).flexibleDatesSelected$, { requireSync: true });

  /** Shows the flights of a search begun on the search page. Delivers once they are shown, and nothing when they can't be. */
  search(request: AvailabilityRequest, isPastSearch = false): Observable<unknown> {
    return this.start(request, isPastSearch, () => this.openResults(request));
  }

  /** The same for a search changed on the way to buying a trip. The trip begun is dropped. */
  searchAnew(request: AvailabilityRequest, isPastSearch = false): Observable<unknown> {
    return this.start(request, isPastSearch, () => this.navigateToAvailability(request));
  }

  private start(request: AvailabilityRequest, recentSearchSelected: boolean, show: () => Observable<unknown>) {
    return defer(() => {
      if (this.isSearching()) return EMPTY;
      this.isSearching.set(true);
      this.analytics.sendFlightSearchSubmitted(request, {
        flexibleSearch: this.flexibleDatesSelected(),
        bookWithPoints: request.filters?.loyalty === LoyaltyFilter.PointsOnly,
        recentSearchSelected,
      });
      // The button answers first: drawing the next page keeps the screen busy.
      return from(new Promise<void>(afterPaint)).pipe(
        switchMap(() => this.searches.persistSearchRequest(request)),
        switchMap(show),
        catchError(() => {
          void this.notifications.showNotification("We couldn't start your search. Please try again.", { type: NotificationType.Error });
          return EMPTY;
        }),
        finalize(() => this.isSearching.set(false)),
      );
    });
  }

  /** With flexible dates the calendar of fares comes before the flights. */
  private get target() {
    return this.flexibleDatesSelected() ? MobileBookingRoutes.FlexibleSearch : MobileBookingRoutes.Outbound;
  }

  private navigateToAvailability(request: AvailabilityRequest) {
    const extras: Params = request.codes?.sourceOrganization ? { travelPro: 'true' } : {};
    // Flights may be looked at beside the trip in hand. Further on, the pages know only one trip.
    if (LOOKING.some((route) => this.router.url.startsWith(route))) return this.openResults(request, extras);
    return this.dropTrip().pipe(switchMap(() => this.openResults(request, extras)));
  }

  private openResults(request: AvailabilityRequest, extras: Params = {}) {
    const queryParams = { ...this.searches.getAvailability(request), ...extras };
    const address = this.router.serializeUrl(this.router.createUrlTree([this.target], { queryParams }));
    // The results load for each new address. With none in between, the same search once more would load nothing.
    const isShown = address === this.router.url;
    const cleared = isShown ? this.router.navigate([this.target], { skipLocationChange: true }) : Promise.resolve(true);
    return from(cleared.then(() => this.router.navigateByUrl(address)));
  }

  /** The pages behind belonged to the trip, so from now on going back leads home. */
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
