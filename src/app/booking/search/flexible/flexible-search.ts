import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, linkedSignal, signal, viewChildren } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Params } from '@angular/router';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, EMPTY, switchMap } from 'rxjs';
import { BASE_AVAILABILITY_RESULTS_ROUTE, FLIGHT_SEARCH_ROUTE } from '../../../core/config/config-tokens';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { inCurrency } from '../../../core/model/flights/availability-request';
import { AvailabilityHelperService } from '../../results/availability/availability-helper-service';
import { buildWithParams } from '../../results/availability/build-with-params';
import { InvalidGuestAlert } from '../../results/availability/invalid-guest-alert';
import { inCurrencyOf, SearchRecord } from '../../results/availability/search-record';
import { CardholderDiscountBanner } from '../../results/points/cardholder-discount-banner';
import { moveSearch } from '../guests/move-search';
import { SearchService } from '../search-service';
import { FlexibleSearchCalendar } from './flexible-search-calendar';
import { FlexibleSearchFooter } from './flexible-search-footer';
import { FlexibleSearchHeader } from './flexible-search-header';
import { FlexibleSearchService } from './flexible-search-service';
import { getInitialLoadWindow } from './month-ranges';

/** The fare calendar for the search in the address. Leads to the flights on the chosen days. */
@Component({
  selector: 'shared-flexible-search',
  imports: [CardholderDiscountBanner, FlexibleSearchCalendar, FlexibleSearchFooter, FlexibleSearchHeader],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-1 flex-col' },
  templateUrl: './flexible-search.html',
})
export class FlexibleSearch {
  protected readonly flexible = inject(FlexibleSearchService);
  protected readonly results = inject(AvailabilityHelperService);
  private readonly record = inject(SearchRecord);
  private readonly searches = inject(SearchService);
  private readonly invalidGuests = inject(InvalidGuestAlert);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly resultsRoute = inject(BASE_AVAILABILITY_RESULTS_ROUTE);
  private readonly searchRoute = inject(FLIGHT_SEARCH_ROUTE);
  private readonly destroyRef = inject(DestroyRef);

  private readonly calendars = viewChildren(FlexibleSearchCalendar);

  /** At most one entry. The number makes Angular create new calendars for another search or visit. */
  protected readonly opened = signal<readonly { number: number; request: AvailabilityRequest }[]>([]);
  /** Cleared when a day is chosen. */
  protected readonly showDepartureDateError = linkedSignal({ source: this.flexible.selectedDepartDate, computation: () => false });
  protected readonly showReturnDateError = linkedSignal({ source: this.flexible.selectedReturnDate, computation: () => false });

  constructor() {
    inject(ActivatedRoute)
      .queryParams.pipe(
        switchMap((params) => this.open(params)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  protected continueToAvailabilityPage() {
    const request = this.flexible.availabilityRequest();
    const [beginDate, endDate] = [this.flexible.selectedDepartDate(), this.flexible.selectedReturnDate()];
    if (!request) return;
    if (!beginDate) return this.askFor(true);
    if (request.endDate && !endDate) return this.askFor(false);
    const moved = moveSearch(request, { beginDate, endDate: request.endDate && endDate });
    if (!moved) return void this.invalidGuests.warn();
    const chosen = inCurrency(moved, this.results.loyaltyType());
    const queryParams = this.searches.getAvailability(chosen);
    const open = () => {
      // Updates this page's address, so that the traveller finds the chosen days when they come back.
      const [path] = this.location.path().split('?');
      this.location.replaceState(path!, new URLSearchParams(queryParams).toString(), this.location.getState());
      void this.router.navigate([this.resultsRoute], { queryParams });
    };
    // Also continues if the search couldn't be stored, because the address contains everything.
    this.searches.persistSearchRequest(chosen).pipe(takeUntilDestroyed(this.destroyRef)).subscribe({ next: open, error: open });
  }

  private open(params: Params) {
    if (!params['origin'] || !params['destination']) {
      // While another search is being opened, the address may briefly have no parameters.
      if (!this.opened().length) void this.router.navigateByUrl(this.searchRoute, { replaceUrl: true });
      return EMPTY;
    }
    return this.record.kept().pipe(switchMap((kept) => this.show(inCurrencyOf(kept, buildWithParams(params)))));
  }

  private show(request: AvailabilityRequest) {
    this.opened.update(([last]) => [{ number: (last?.number ?? 0) + 1, request }]);
    this.flexible.setupParametersFromAvailabilityRequest(request);
    this.flexible.loadData(...getInitialLoadWindow(request.beginDate, request.endDate ?? request.beginDate, this.flexible.today()));
    // Loads the cities' names and the card holder discount. The calendar also works without them.
    return this.results.setUp(request, { watchBookingReset: false, keepsCurrency: true }).pipe(catchError(() => EMPTY));
  }

  private askFor(isDepart: boolean) {
    (isDepart ? this.showDepartureDateError : this.showReturnDateError).set(true);
    this.calendars()
      .find((calendar) => calendar.isDepart() === isDepart)
      ?.scrollToError();
  }
}
