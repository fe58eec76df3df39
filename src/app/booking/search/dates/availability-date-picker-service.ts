import type { WritableSignal } from '@angular/core';
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { finalize, forkJoin, last, map, repeat, Subject, takeUntil, takeWhile, tap } from 'rxjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { PaxTypeCriteria } from '../../../core/model/flights/availability-request';
import { HOUR } from '../../../core/model/time/time-lengths';
import { StationClock } from '../../../core/stations/station-clock';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { ReadAge } from '../../../platform/loading/read-age';
import { LowFareService } from '../../results/low-fares/low-fare-service';
import type { FareTerms } from './bookable-days';
import { bookableDays } from './bookable-days';
import { DatePickerState } from './date-picker-state';
import { ScheduleDateService } from './schedule-date-service';

export interface DatedRoute extends FareTerms {
  origin: string;
  destination: string;
  /** Whether it's a round trip. */
  isRange: boolean;
  passengers: PaxTypeCriteria;
}

/** The days of one direction. */
interface Direction {
  /** How old the answer for each month ("YYYY-MM") is. */
  readonly asked: Map<string, ReadAge>;
  /** Days known to have no flights on sale. */
  readonly unavailable: WritableSignal<ReadonlySet<string>>;
}

interface FirstDays {
  outbound: string[];
  inbound: string[];
}

const MONTHS_PER_PAGE = 3;
const STATION_CODE = /^[a-z]{3}$/i;

const createDirection = (): Direction => ({ asked: new Map(), unavailable: signal(new Set()) });
const dayText = (day: dayjs.Dayjs) => day.format(ISO_DATE_FORMAT);

/**
 * Knows which days have flights on a route. Loads the earliest day when the route is chosen, and the others when the calendar shows their
 * months.
 */
@Injectable()
export class AvailabilityDatePickerService {
  private readonly lowFares = inject(LowFareService);
  private readonly schedule = inject(ScheduleDateService);
  private readonly flags = inject(FeatureFlagService);
  private readonly clock = inject(StationClock);

  readonly state = signal(DatePickerState.Closed);
  readonly calendarIsLoading = signal(false);
  readonly firstValidDate = signal<string | null>(null);

  private readonly outbound = createDirection();
  private readonly inbound = createDirection();
  readonly isUnavailable = {
    outbound: computed(() => this.testOf(this.outbound)),
    inbound: computed(() => this.testOf(this.inbound)),
  };

  private route: DatedRoute | null = null;
  /** Cancels the requests for the previous route. */
  private readonly newerRoute = new Subject<void>();
  /** Cancels the requests for its months, which are repeated for different guests. */
  private readonly newerMonths = new Subject<void>();

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.newerRoute.next();
      this.newerMonths.next();
    });
  }

  /** Starts with a new route, or with none while a station is missing. */
  handleSearchChanges(route: DatedRoute) {
    this.newerRoute.next();
    this.state.set(DatePickerState.Closed);
    this.firstValidDate.set(null);
    this.forgetMonths();
    this.route = STATION_CODE.test(route.origin) && STATION_CODE.test(route.destination) ? route : null;
  }

  /** Only an answer without any days means that there are no flights. After a failure, all days stay available. */
  findFirstDays() {
    if (!this.route) return;
    this.calendarIsLoading.set(true);
    const today = this.clock.today(this.route.origin);
    (this.isScheduled() ? this.askSchedule(this.route) : this.askSoonest(this.route))
      .pipe(
        takeUntil(this.newerRoute),
        finalize(() => this.calendarIsLoading.set(false)),
      )
      .subscribe({
        next: ({ outbound, inbound }) => {
          this.firstValidDate.set(outbound.find((day) => day >= today) ?? null);
          if (!outbound.length || (this.route?.isRange && !inbound.length)) this.state.set(DatePickerState.NoFlights);
        },
        error: () => {
          // The failure has already been reported.
        },
      });
  }

  /** Loads the displayed months and the following ones. Each is requested once an hour for the same guests, unless that fails. */
  loadAndDisplayLowFares(firstDay: string, passengers: PaxTypeCriteria) {
    if (!this.route || this.isScheduled()) return;
    if (JSON.stringify(passengers) !== JSON.stringify(this.route.passengers)) {
      // A day may have a seat for one guest but not for five.
      this.route = { ...this.route, passengers };
      this.forgetMonths();
    }
    const { origin, destination, isRange } = this.route;
    this.loadLowFares(this.route, origin, destination, firstDay, this.outbound);
    if (isRange) this.loadLowFares(this.route, destination, origin, firstDay, this.inbound);
  }

  /** Days that aren't in the schedule must not be suggested. Days without fares may be, because they can get new fares at any time. */
  isFlown(day: string, way: 'outbound' | 'inbound') {
    return !this.isScheduled() || !this.isUnavailable[way]()(day);
  }

  private forgetMonths() {
    this.newerMonths.next();
    for (const { asked, unavailable } of [this.outbound, this.inbound]) {
      asked.clear();
      unavailable.set(new Set());
    }
  }

  /** The restyled calendar always uses fares. */
  private isScheduled() {
    return this.flags.isEnabledSync(FeatureFlag.Homebase) && !this.flags.isEnabledSync(FeatureFlag.RestyleCalendar);
  }

  private askSoonest(route: DatedRoute): Observable<FirstDays> {
    const { origin, destination, isRange, passengers } = route;
    const back = { origin: destination, destination: origin };
    return this.lowFares.getSoonestAvailableLowFare([{ origin, destination }, ...(isRange ? [back] : [])], passengers).pipe(
      map(({ data }) => data?.lowfareSoonestDate?.lowFareDateMarkets ?? []),
      map((markets) => {
        // The airline returns only the earliest day, whatever the time.
        const daysFrom = (station: string) => bookableDays(markets, station, route);
        return { outbound: daysFrom(origin), inbound: daysFrom(destination) };
      }),
      // The airline sometimes finds the return flight first.
      repeat(4),
      takeWhile(({ outbound, inbound }) => !outbound.length && inbound.length > 0, true),
      last(),
    );
  }

  private askSchedule({ origin, destination }: DatedRoute): Observable<FirstDays> {
    return this.schedule.getRouteDates(origin, destination).pipe(
      map(({ routes }) => {
        const flown = (direction: string, from: string) => (routes[direction] ?? []).filter((day) => day >= from).sort();
        const outbound = flown(`${origin}-${destination}`, this.clock.today(origin));
        return { outbound, inbound: flown(`${destination}-${origin}`, outbound[0] ?? '') };
      }),
      tap(({ outbound, inbound }) => {
        const today = dayjs(this.clock.today(origin));
        const end = today.add(1, 'year');
        this.markUnavailable(this.outbound, today, end, outbound);
        this.markUnavailable(this.inbound, today, end, inbound);
      }),
    );
  }

  private loadLowFares(route: DatedRoute, origin: string, destination: string, firstDay: string, direction: Direction) {
    const today = dayjs(this.clock.today(origin));
    const months = Array.from({ length: MONTHS_PER_PAGE }, (_, i) => dayjs(firstDay).startOf('month').add(i, 'month')).filter(
      (month) =>
        (direction.asked.get(month.format('YYYY-MM'))?.isTooOld() ?? true) &&
        month.isBefore(today.add(1, 'year')) &&
        // On the last evening of a month, the next one may already have begun where the return flight leaves.
        !month.endOf('month').isBefore(today),
    );
    if (!months.length) return;
    const keys = months.map((month) => month.format('YYYY-MM'));
    const lastRead = new ReadAge(HOUR);
    lastRead.renew();
    keys.forEach((key) => direction.asked.set(key, lastRead));
    const asked = months.map((month) => ({ first: month.isBefore(today) ? today : month, last: month.endOf('month') }));
    forkJoin(
      asked.map(({ first, last: end }) =>
        this.lowFares.getLowFare({
          origin,
          destination,
          beginDate: dayText(first),
          endDate: dayText(end),
          passengers: route.passengers,
        }),
      ),
    )
      .pipe(takeUntil(this.newerMonths))
      .subscribe({
        next: (answers) => {
          const markets = answers.flatMap(({ data }) => data?.lowfare?.lowFareDateMarkets ?? []);
          const bookable = bookableDays(markets, origin, route, this.clock.now(origin));
          for (const { first, last: end } of asked) this.markUnavailable(direction, first, end, bookable);
        },
        // The failure has already been reported. The days stay available, and are requested again the next time they are shown.
        error: () => keys.forEach((key) => direction.asked.delete(key)),
      });
  }

  /** Marks the days from `first` to `end` that have no flights. Days that were sold out before may have seats again. */
  private markUnavailable({ unavailable }: Direction, first: dayjs.Dayjs, end: dayjs.Dayjs, flown: readonly string[]) {
    const days = Array.from({ length: end.diff(first, 'day') + 1 }, (_, i) => dayText(first.add(i, 'day')));
    unavailable.update((before) => {
      const others = [...before].filter((day) => !days.includes(day));
      return new Set([...others, ...days.filter((day) => !flown.includes(day))]);
    });
  }

  private testOf({ unavailable }: Direction) {
    const days = unavailable();
    return (day: string) => days.has(day);
  }
}
