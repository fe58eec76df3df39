import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, exhaustMap, forkJoin, Subject, switchMap, tap } from 'rxjs';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { getAvailabilityRequestFromBooking } from '../../../core/model/flights/availability-request';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { lazily } from '../../../platform/loading/lazily';
import { DialogService } from '../../../ui/modal/dialog-service';
import { AvailabilityHelperService } from '../../results/availability/availability-helper-service';
import { SearchRecord } from '../../results/availability/search-record';
import { FlexibleSearchService } from '../flexible/flexible-search-service';
import { moveSearch } from '../guests/move-search';
import { countGuests, isSameSearch } from '../past-searches';
import { SearchService } from '../search-service';
import { ModifySearch } from './modify-search';
import type { ModifySearchData } from './modify-search-modal';
import { searchInHeader } from './search-in-header';

/** Whether the search led to the trip. Compares only the number of guests, because the airline may list them differently. */
const hasLedTo = (trip: AvailabilityRequest, search: AvailabilityRequest | null) => {
  const { passengers, infantCount } = trip;
  return !!search && countGuests(search) === countGuests(trip) && isSameSearch({ ...search, passengers, infantCount }, trip);
};

/** Shows the search behind a booking page in one line, and lets the traveller change it without starting over. */
@Component({
  selector: 'booking-mobile-modify-search-container',
  imports: [ModifySearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block rounded-xl bg-white px-3 text-ink min-h-11 lg:w-100 empty:invisible' },
  template: `
    @if (search(); as search) {
      <shared-modify-search [search]="search" [readOnly]="readOnly()" (modifyClick)="modifyPressed.next()" />
    }
  `,
})
export class ModifySearchContainer {
  private readonly results = inject(AvailabilityHelperService);
  private readonly record = inject(SearchRecord);
  private readonly flexible = inject(FlexibleSearchService);
  private readonly searches = inject(SearchService);
  private readonly dialogs = inject(DialogService);
  private readonly analytics = inject(AnalyticsService);

  /** The search to show: the one of the sold trip, of the results, or of the fare calendar with its chosen days. */
  readonly dataSource = input<'booking' | 'availability' | 'flexDates'>('booking');
  readonly readOnly = input(false, { transform: booleanAttribute });

  /** Emits when the page itself has to let the traveller change the search. */
  readonly modifyClick = output();

  private readonly booking = toSignal(inject(StoreService).bookingNullable$);
  private readonly opensDialog = searchInHeader();

  private readonly booked = computed(() => {
    const booking = this.booking();
    return booking?.journeys.length ? getAvailabilityRequestFromBooking(booking) : null;
  });
  private readonly onCalendar = computed(() => {
    const request = this.flexible.availabilityRequest();
    const [departure, back] = [this.flexible.selectedDepartDate(), this.flexible.selectedReturnDate()];
    // Keeps the old days until both new ones are chosen, because a mix of them may not be a valid trip.
    const isComplete = departure && (back || !request?.endDate);
    return (request && isComplete && moveSearch(request, { beginDate: departure, endDate: back || null })) || request;
  });
  protected readonly search = computed(() =>
    ({ booking: this.booked, availability: this.results.availabilityRequest, flexDates: this.onCalendar })[this.dataSource()](),
  );

  /** A page can also open the search from elsewhere. */
  readonly modifyPressed = new Subject<void>();

  constructor() {
    this.modifyPressed
      .pipe(
        // Ignores further presses while the form is opening.
        exhaustMap(() => {
          if (this.opensDialog()) return this.openSearchModal();
          this.modifyClick.emit();
          return EMPTY;
        }),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  private openSearchModal() {
    const search = this.search();
    if (!search) return EMPTY;
    this.analytics.sendClickEvent('modify_search_open', '');
    return forkJoin([this.record.kept(), this.searches.getPastSearches(), lazily(() => import('./modify-search-modal'))]).pipe(
      switchMap(([kept, pastSearches, { ModifySearchModal }]) => {
        // Until it is paid, the trip still belongs to the original search, with its codes and currency.
        // A travel agency's link books a trip without a search, and the last one was then for another trip.
        const last = this.dataSource() === 'booking' && [this.record.ownRequest(), kept].find((each) => hasLedTo(search, each));
        const initialRequest = last || search;
        const data: ModifySearchData = { initialRequest, pastSearches };
        const settings = { title: 'modifySearch', data, hasBackdrop: false, autoFocus: 'dialog' };
        return this.dialogs.open<boolean>(ModifySearchModal, settings).closed;
      }),
      tap((isSearched) => {
        if (!isSearched) this.analytics.sendClickEvent('modify_search_close', 'x_button');
      }),
      catchError(() => {
        // Without a network connection, the form may fail to load.
        this.modifyClick.emit();
        return EMPTY;
      }),
    );
  }
}
