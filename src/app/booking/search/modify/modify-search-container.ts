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
import { isSameSearch } from '../past-searches';
import { SearchService } from '../search-service';
import { ModifySearch } from './modify-search';
import type { ModifySearchData } from './modify-search-modal';
import { searchInHeader } from './search-in-header';

/** The search that led to a booked trip, if it is the one kept. The airline may list the guests otherwise. */
const searchBehind = ({ passengers, infantCount, ...trip }: AvailabilityRequest, kept: AvailabilityRequest | null) =>
  kept && isSameSearch({ ...kept, passengers, infantCount }, { ...trip, passengers, infantCount }) ? kept : null;

/** The search behind a booking page in one line, and the way to change it without going back to its beginning. */
@Component({
  selector: 'booking-mobile-modify-search-container',
  imports: [ModifySearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block rounded-xl bg-white px-3 text-ink min-h-11 lg:w-100' },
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

  /** Which search it shows: that of the trip sold, of the results, or of the fare calendar with the days picked there. */
  readonly dataSource = input<'booking' | 'availability' | 'flexDates'>('booking');
  readonly readOnly = input(false, { transform: booleanAttribute });

  /** The page must let the search be changed itself. */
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
    // Until both days are picked, the search stands as it was: a new day beside an old one may be no trip.
    const isComplete = departure && (back || !request?.endDate);
    return request && isComplete ? { ...request, beginDate: departure, endDate: back || null } : request;
  });
  protected readonly search = computed(() =>
    ({ booking: this.booked, availability: this.results.availabilityRequest, flexDates: this.onCalendar })[this.dataSource()](),
  );

  protected readonly modifyPressed = new Subject<void>();

  constructor() {
    this.modifyPressed
      .pipe(
        // A second press while the form is on its way opens no second one.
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
        // On its way to the payment, the trip is still what was searched for, with codes and currency.
        const initialRequest = (this.dataSource() === 'booking' && (this.record.ownRequest() ?? searchBehind(search, kept))) || search;
        const data: ModifySearchData = { initialRequest, pastSearches };
        const settings = { title: 'modifySearch', data, hasBackdrop: false, autoFocus: 'dialog' };
        return this.dialogs.open<boolean>(ModifySearchModal, settings).closed;
      }),
      tap((isSearched) => {
        if (!isSearched) this.analytics.sendClickEvent('modify_search_close', 'x_button');
      }),
      catchError(() => {
        // Without network the form may not be there.
        this.modifyClick.emit();
        return EMPTY;
      }),
    );
  }
}
