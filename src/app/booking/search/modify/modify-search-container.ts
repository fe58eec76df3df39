import { booleanAttribute, ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { forkJoin, switchMap } from 'rxjs';
import { getAvailabilityRequestFromBooking } from '../../../core/model/availability-request';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { AvailabilityHelperService } from '../../results/availability/availability-helper-service';
import { SearchService } from '../search-service';
import { ModifySearch } from './modify-search';
import type { ModifySearchData } from './modify-search-modal';

/** The search behind a booking page in one line, and the way to change it without going back to its beginning. */
@Component({
  selector: 'booking-mobile-modify-search-container',
  imports: [ModifySearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (search(); as search) {
      <shared-modify-search [search]="search" [readOnly]="readOnly()" (modifyClick)="onModifyClick()" />
    }
  `,
})
export class ModifySearchContainer {
  private readonly results = inject(AvailabilityHelperService);
  private readonly searches = inject(SearchService);
  private readonly dialogs = inject(DialogService);
  private readonly analytics = inject(AnalyticsService);
  private readonly destroyRef = inject(DestroyRef);

  /** Which search it shows: the flights sold, or what the results were searched for. */
  readonly dataSource = input<'booking' | 'availability'>('booking');
  readonly readOnly = input(false, { transform: booleanAttribute });

  /** The page must let the search be changed itself. */
  readonly modifyClick = output();

  private readonly booking = toSignal(inject(StoreService).bookingNullable$);
  private readonly navigation = inject(FeatureFlagService).getFeatureFlagValueSignal(FeatureFlag.DynamicNav);

  private readonly booked = computed(() => {
    const booking = this.booking();
    return booking?.journeys.length ? getAvailabilityRequestFromBooking(booking) : null;
  });
  protected readonly search = computed(() => (this.dataSource() === 'booking' ? this.booked() : this.results.availabilityRequest()));

  protected onModifyClick() {
    if (this.navigation() === 1) this.openSearchModal();
    else this.modifyClick.emit();
  }

  private openSearchModal() {
    const initialRequest = this.results.availabilityRequest() ?? this.booked();
    if (!initialRequest) return;
    this.analytics.sendClickEvent('modify_search_open', '');
    forkJoin([this.searches.getPastSearches(), import('./modify-search-modal')])
      .pipe(
        switchMap(([pastSearches, { ModifySearchModal }]) => {
          const data: ModifySearchData = { initialRequest, pastSearches };
          return this.dialogs.open<boolean>(ModifySearchModal, { title: 'modifySearch', data, hasBackdrop: false, autoFocus: 'dialog' })
            .closed;
        }),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((isSearched) => {
        if (!isSearched) this.analytics.sendClickEvent('modify_search_close', 'x_button');
      });
  }
}
