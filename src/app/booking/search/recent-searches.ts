import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { SearchEvents } from '../../core/analytics/search/search-events';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { formatDateTime } from '../../core/model/time/station-time';
import { PlaneComponent } from '../../ui/icons/plane-component';
import type { PastSearchEntry } from './past-searches';

/** The recent searches side by side. Pressing one repeats it. */
@Component({
  selector: 'app-recent-searches',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (pastSearches().length) {
      <h2 class="mx-1 mb-2 mt-5 text-sm">Recent Searches</h2>
      <ul>
        @for (entry of pastSearches(); track entry) {
          <li>
            <button type="button" class="card" (click)="clickSearch(entry)">
              <span class="route">{{ entry.search.origin }} <shared-plane class="size-4" /> {{ entry.search.destination }}</span>
              <span class="note"
                >{{ day(entry.search.beginDate) }} {{ entry.search.endDate ? '– ' + day(entry.search.endDate) : '· One Way' }}</span
              >
              <span class="note last">
                {{ entry.passengerTotal }} {{ entry.passengerTotal === 1 ? 'Guest' : 'Guests' }}
                <span class="search">Search</span>
              </span>
            </button>
          </li>
        }
      </ul>
    }
  `,
  styles: `
    ul {
      display: flex;
      gap: 10px;
      margin: 0 -16px -20px;
      /* Leaves room for the shadows. */
      padding: 0 16px 28px;
      overflow-x: auto;
      scrollbar-width: none;
      scroll-snap-type: x proximity;
      scroll-padding-inline: 16px;
    }

    li {
      flex: 1 0 auto;
      max-width: max(50%, 358px);
      scroll-snap-align: start;
    }

    .card {
      display: grid;
      width: 100%;
      padding: 12px 14px;
      text-align: left;
      touch-action: manipulation;
    }

    .route {
      display: flex;
      align-items: center;
      gap: 6px;
      font: 600 0.9375rem/1.375rem var(--font-heading);
      color: var(--color-ink-navy);
    }

    .note {
      font-size: 0.8125rem;
      line-height: 1.125rem;
      color: var(--color-muted);
    }

    .last {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      margin-top: 2px;
    }

    .search {
      font: 600 0.8125rem/1.25rem var(--font-heading);
      color: var(--color-primary);
    }
  `,
})
export class RecentSearches {
  private readonly analytics = inject(SearchEvents);

  readonly pastSearches = input<readonly PastSearchEntry[]>([]);

  readonly pastSearchEmit = output<AvailabilityRequest>();

  protected day(date: string) {
    return formatDateTime(date, 'MM/DD/YY');
  }

  protected clickSearch({ search }: PastSearchEntry) {
    this.analytics.sendFlightSearchUi('select recent search');
    this.pastSearchEmit.emit(search);
  }
}
