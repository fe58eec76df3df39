import { inject, Injectable } from '@angular/core';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { catchError, defer, map, retry, throwError } from 'rxjs';
import type { GraphqlResult } from '../../../core/api/graphql-client';
import type { LowFareEstimateSearch, LowFareSearch } from '../../../core/availability/vexa-availability-service';
import { VexaAvailabilityService } from '../../../core/availability/vexa-availability-service';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import type { AvailabilityRequest, PaxTypeCriteria } from '../../../core/model/flights/availability-request';
import type { DateLike } from '../../../core/model/time/calendar-day';
import { readDate } from '../../../core/model/time/calendar-day';
import { StationClock } from '../../../core/stations/station-clock';
import { ErrorService } from '../../../platform/errors/error-service';

const RETRIES = { count: 3, delay: 1000 };

/** The days to request estimates for: an extra week on each side, but nothing before today. */
export function formatDates(first: DateLike, last: DateLike, today: string) {
  const begin = dayjs(readDate(first)).subtract(1, 'week').format(ISO_DATE_FORMAT);
  return {
    beginDateISO: begin > today ? begin : today,
    endDateISO: dayjs(readDate(last)).add(1, 'week').format(ISO_DATE_FORMAT),
  };
}

/** Loads the lowest prices for the days of a route, for fare calendars and day strips. */
@Injectable({ providedIn: 'root' })
export class LowFareService {
  private readonly api = inject(VexaAvailabilityService);
  private readonly errors = inject(ErrorService);
  private readonly clock = inject(StationClock);

  /** Fails at once for invalid dates, without sending a request. */
  getLowFare(search: LowFareSearch) {
    const { origin, destination, beginDate, endDate, passengers } = search;
    const [first, last] = [dayjs(readDate(beginDate)), dayjs(readDate(endDate))];
    if (!first.isValid() || !last.isValid()) {
      const error = new Error('Invalid lowfare dates');
      this.errors.processError(error, { beginDate, endDate });
      return throwError(() => error);
    }
    const days = { beginDate: first.format(ISO_DATE_FORMAT), endDate: last.format(ISO_DATE_FORMAT) };
    return this.askAgain((codes) => this.api.getLowfare({ ...search, ...days, codes }), search.codes, passengers, {
      origin,
      destination,
      ...days,
      passengers,
    });
  }

  /** Requests an extra week on each side. Doesn't retry after a failure, because flights can be found without estimates. */
  getLowFareEstimates(search: LowFareEstimateSearch) {
    const { beginDateISO: beginDate, endDateISO: endDate } = formatDates(search.beginDate, search.endDate, this.clock.today(search.origin));
    return this.api.getLowFareEstimates({ ...search, beginDate, endDate });
  }

  /** The days around a searched one, or around today at the origin if it has passed. */
  getLowFaresEstimate(day: DateLike, route: Pick<LowFareEstimateSearch, 'origin' | 'destination' | 'pointsRequest'>) {
    const today = dayjs(this.clock.today(route.origin));
    const middle = dayjs(readDate(day)).isBefore(today) ? today : dayjs(readDate(day));
    const first = middle.subtract(1, 'week');
    const [beginDate, endDate] = [first.isBefore(today) ? today : first, middle.add(1, 'week')].map((each) => each.format(ISO_DATE_FORMAT));
    return this.getLowFareEstimates({ ...route, beginDate: beginDate!, endDate: endDate! });
  }

  getSoonestAvailableLowFare(
    journeys: readonly { origin: string; destination: string }[],
    passengers: PaxTypeCriteria,
    codes?: AvailabilityRequest['codes'],
  ) {
    return this.askAgain((kept) => this.api.getSoonestAvailableLowFare(journeys, passengers, kept), codes, passengers);
  }

  /** Tries a few times. Retries leave out the promotion code, which may have caused the failure. */
  private askAgain<T>(
    ask: (codes: AvailabilityRequest['codes']) => Observable<GraphqlResult<T>>,
    codes: AvailabilityRequest['codes'],
    passengers: PaxTypeCriteria,
    search: object = {},
  ): Observable<GraphqlResult<T>> {
    let kept = { ...codes };
    return defer(() => ask(kept)).pipe(
      map((answer) => {
        if (answer.data && !answer.errors) return answer;
        const error = new Error(passengers.types.length ? 'Other lowfare request error' : 'No passengers in lowfare request');
        this.errors.processError(error, { context: { url: location.href, ...search } });
        throw error;
      }),
      catchError((failure: unknown) => {
        kept = {};
        return throwError(() => failure);
      }),
      retry(RETRIES),
    );
  }
}
