/*
 * Wraps the general month calendar for one direction of a trip and fills it from the shared
 * FlexibleSearchService. Dates, the loading state and today's date come from that service; page
 * changes go back to it through followPage, which asks for the fares of the days shown. The
 * calendar for departures also tells the service which way it was turned, so that the return
 * calendar can follow. The service needs its search before this component is created.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, ElementRef, inject, input } from '@angular/core';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { PREFERS_REDUCED_MOTION } from '../../../core/config/prefers-reduced-motion';
import { afterPaint } from '../../../ui/after-paint';
import { Calendar } from '../../../ui/calendar/calendar';
import { monthFrom } from '../../../ui/calendar/day-picker';
import { FlexibleSearchCalendarCell } from './flexible-search-calendar-cell';
import { FlexibleSearchCalendarHeader } from './flexible-search-calendar-header';
import { FlexibleSearchService } from './flexible-search-service';

/** The days for one direction and their lowest prices, one month at a time. */
@Component({
  selector: 'shared-flexible-search-calendar',
  imports: [Calendar, FlexibleSearchCalendarCell, FlexibleSearchCalendarHeader],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative block scroll-mt-5' },
  template: `
    @if (showErrorState()) {
      <p
        class="absolute -top-3 left-3 z-10 bg-linear-to-b from-ground from-50% to-white to-50% px-1 font-semibold text-danger"
        role="alert"
      >
        Select a {{ isDepart() ? 'Depart' : 'Return' }} Date
      </p>
    }
    <ui-calendar
      class="card border p-3! lg:p-4!"
      [class]="showErrorState() ? 'border-danger' : 'border-line'"
      [min]="min"
      [max]="max"
      [value]="value()"
      [isLoading]="search.isLoadingData()"
      (pageChanged)="followPage($event)"
    >
      <shared-feature-calendar-flexible-search-calendar-header [isDepart]="isDepart()" />
      <ng-template #day let-day let-tabindex="tabindex">
        <shared-feature-calendar-flexible-search-calendar-cell [day]="day" [isDepart]="isDepart()" [tabindex]="tabindex" />
      </ng-template>
    </ui-calendar>
  `,
  styles: `
    ui-calendar {
      /* Seven prices have to fit side by side, unless the letters are so large that fewer days share a line. */
      --letter: min(1rem, max(16px, 5vw));
      --week-height: calc(26px + 2.375 * var(--letter));

      @media (width < 18rem) {
        --letter: 1rem;
        --week-height: calc(26px + 2.75rem);
      }

      @media (width >= 64rem) {
        --week-height: calc(38px + 2.375 * var(--letter));
      }
    }
  `,
})
export class FlexibleSearchCalendar {
  protected readonly search = inject(FlexibleSearchService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  readonly isDepart = input(false, { transform: booleanAttribute });
  readonly showErrorState = input(false);

  /**
   * Read once, at creation. Until a search is set up, today() is '', from which dayjs can't make a
   * valid date. With today at 2030-04-10, max is 2031-04-10.
   */
  protected readonly min = this.search.today();
  protected readonly max = dayjs(this.min).add(1, 'year').format(ISO_DATE_FORMAT);
  protected readonly value = computed(() => [this.isDepart() ? this.search.calendarDepartDate() : this.search.calendarReturnDate()]);

  /**
   * First day of the page last shown, kept to tell which way the next turn goes. A plain field is
   * enough, since the template doesn't read it.
   */
  private page = monthFrom(this.search.availabilityRequest()?.beginDate ?? this.min);

  scrollToError() {
    this.host.scrollIntoView({ behavior: this.behavior, block: 'start' });
  }

  protected followPage({ first, last }: { first: string; last: string }) {
    // Must be worked out before page is overwritten. ISO days sort as text in date order, so going
    // from 2030-06-01 to 2030-07-01 counts as later.
    const isLater = first > this.page;
    this.page = first;
    // Months already loaded or loading are skipped by the service, so turning back to one sends no
    // new request.
    this.search.loadData(first, last);
    // Lets this calendar render before the other one changes.
    if (this.isDepart()) afterPaint(() => (isLater ? this.search.nextMonthClicked() : this.search.previousMonthClicked()));
  }
}
