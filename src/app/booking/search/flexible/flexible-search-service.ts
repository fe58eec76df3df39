import { computed, inject, Injectable, signal } from '@angular/core';
import dayjs from 'dayjs';
import { BehaviorSubject, catchError, finalize, forkJoin, map, of, Subject, switchMap, takeUntil } from 'rxjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import type { LowFareDateMarket } from '../../../core/model/flights/low-fares';
import { HOUR } from '../../../core/model/time/time-lengths';
import { StationClock } from '../../../core/stations/station-clock';
import { ReadAge } from '../../../platform/loading/read-age';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { readSession, writeSession } from '../../../platform/storage/session-storage';
import { painted } from '../../../ui/after-paint';
import { AvailabilityHelperService } from '../../results/availability/availability-helper-service';
import { LowFareService } from '../../results/low-fares/low-fare-service';
import type { DayFare } from './day-fares';
import { getDayFares } from './day-fares';
import type { DayRange } from './month-ranges';
import { getMonthRangesToLoad, monthOf } from './month-ranges';

const FLEXIBLE_DATES = 'flexibleDates';

/** The state of the fare calendar: its search, the fares of the loaded months, and the chosen days, as "YYYY-MM-DD". */
@Injectable({ providedIn: 'root' })
export class FlexibleSearchService {
  private readonly lowFares = inject(LowFareService);
  private readonly search = inject(AvailabilityHelperService);
  private readonly clock = inject(StationClock);
  private readonly message = failureMessage();

  private readonly flexibleDatesSelectedSubject = new BehaviorSubject(!!readSession<boolean>(FLEXIBLE_DATES));
  /** Whether searches lead to the fare calendar first. The setting is kept between searches, and outlasts a reload or a login. */
  readonly flexibleDatesSelected$ = this.flexibleDatesSelectedSubject.asObservable();

  readonly availabilityRequest = signal<AvailabilityRequest | null>(null);
  /** The day at the origin when the search was opened. */
  readonly today = signal('');
  readonly isRoundTrip = computed(() => !!this.availabilityRequest()?.endDate);

  /** Empty until a day is chosen. */
  readonly selectedDepartDate = signal('');
  readonly selectedReturnDate = signal('');
  /** Days in the months that the two calendars show. */
  readonly calendarDepartDate = signal('');
  readonly calendarReturnDate = signal('');
  private hasInteractedWithReturn = false;

  private readonly cashLowfareData = signal<readonly LowFareDateMarket[]>([]);
  private readonly pointsLowfareData = signal<readonly LowFareDateMarket[]>([]);
  /** Includes months that are loading, so that none is requested twice. */
  private readonly loadedMonths = new Set<string>();
  private readonly lastRead = new ReadAge(HOUR);
  private readonly loadsUnderWay = signal(0);
  readonly isLoadingData = computed(() => this.loadsUnderWay() > 0);
  private readonly newSearch = new Subject<void>();
  /** Lets the app respond to the tap before it sends so many requests. */
  private readonly painted$ = painted();

  readonly displaysPoints = computed(() => this.search.loyaltyType() === LoyaltyFilter.PointsOnly);
  private readonly departFares = computed(() => this.faresFrom(this.availabilityRequest()?.origin));
  private readonly returnFares = computed(() => this.faresFrom(this.availabilityRequest()?.destination));

  updateFlexibleDatesSelected() {
    const isSelected = !this.flexibleDatesSelectedSubject.value;
    this.flexibleDatesSelectedSubject.next(isSelected);
    writeSession(FLEXIBLE_DATES, isSelected);
  }

  /** Starts over with a search and its days. */
  setupParametersFromAvailabilityRequest(request: AvailabilityRequest) {
    this.clearParameters();
    this.lastRead.renew();
    this.availabilityRequest.set(request);
    this.today.set(this.clock.today(request.origin));
    this.hasInteractedWithReturn = false;
    // A link may contain days in the past.
    const [departure, back] = [request.beginDate, request.endDate ?? ''].map((day) => (day < this.today() ? '' : day)) as [string, string];
    this.selectedDepartDate.set(departure);
    this.calendarDepartDate.set(departure);
    this.selectedReturnDate.set(back);
    this.calendarReturnDate.set(back);
  }

  /** Clears the search and its fares, and cancels loading. */
  clearParameters() {
    this.newSearch.next();
    this.availabilityRequest.set(null);
    this.cashLowfareData.set([]);
    this.pointsLowfareData.set([]);
    this.loadedMonths.clear();
  }

  /** Loads all months again if their fares are too old. The old ones stay until then, and so do the chosen days unless they have passed. */
  renewFares() {
    const request = this.availabilityRequest();
    // After a failure, the old fares are still there.
    const months = [...this.loadedMonths, ...this.cashLowfareData().map(({ departureDate }) => monthOf(departureDate))].sort();
    if (!request || !months.length || !this.lastRead.isTooOld()) return;
    this.lastRead.renew();
    this.loadedMonths.clear();
    const today = this.clock.today(request.origin);
    this.today.set(today);
    for (const day of [this.selectedDepartDate, this.selectedReturnDate]) if (day() < today) day.set('');
    this.loadData(
      `${months[0]}-01`,
      dayjs(`${months.at(-1)}-01`)
        .endOf('month')
        .format(ISO_DATE_FORMAT),
    );
  }

  /** Loads the missing months between two days, in dollars and in points. A month that fails is requested again when it is next shown. */
  loadData(beginDate: string, endDate: string) {
    const request = this.availabilityRequest();
    const ranges = getMonthRangesToLoad(beginDate, endDate, this.loadedMonths, this.today());
    if (!request || !ranges.length) return;
    for (const [first] of ranges) this.loadedMonths.add(monthOf(first));
    this.loadsUnderWay.update((count) => count + 1);
    this.message.close();
    this.painted$
      .pipe(
        switchMap(() =>
          forkJoin([LoyaltyFilter.MonetaryOnly, LoyaltyFilter.PointsOnly].map((loyalty) => this.getLowfareData(request, ranges, loyalty))),
        ),
        takeUntil(this.newSearch),
        finalize(() => this.loadsUnderWay.update((count) => count - 1)),
      )
      .subscribe(([cash = [], points = []]) => {
        const loaded = ranges.map(([first]) => monthOf(first)).filter((month) => this.loadedMonths.has(month));
        const isOld = ({ departureDate }: LowFareDateMarket) => loaded.includes(monthOf(departureDate));
        this.cashLowfareData.update((known) => [...known.filter((market) => !isOld(market)), ...cash]);
        this.pointsLowfareData.update((known) => [...known.filter((market) => !isOld(market)), ...points]);
        if (loaded.length === ranges.length) return;
        this.lastRead.forget();
        this.message.tell("We couldn't load all the fares. Days without a price may still have flights.");
      });
  }

  /** The price of a day in the current currency; undefined if there is none or the day has passed. */
  fareOn(day: string, isDepart: boolean): DayFare | undefined {
    return day < this.today() ? undefined : (isDepart ? this.departFares() : this.returnFares()).get(day);
  }

  selectedDate(isDepart: boolean) {
    return isDepart ? this.selectedDepartDate() : this.selectedReturnDate();
  }

  /** Chooses a day for one direction, and clears the other day if it no longer fits. */
  selectDate(day: string, isDepart: boolean) {
    const [selected, calendar, other] = isDepart
      ? [this.selectedDepartDate, this.calendarDepartDate, this.selectedReturnDate]
      : [this.selectedReturnDate, this.calendarReturnDate, this.selectedDepartDate];
    if (!isDepart) this.hasInteractedWithReturn = true;
    selected.set(day);
    calendar.set(day);
    if (this.isRoundTrip() && this.selectedReturnDate() < this.selectedDepartDate()) other.set('');
  }

  nextMonthClicked() {
    this.turnReturnCalendar(1);
  }

  previousMonthClicked() {
    this.turnReturnCalendar(-1);
  }

  /** The return calendar changes months along with the other one until a return date is chosen. */
  private turnReturnCalendar(months: number) {
    if (this.hasInteractedWithReturn) return;
    this.calendarReturnDate.update((day) => day && dayjs(day).add(months, 'month').format(ISO_DATE_FORMAT));
  }

  private getLowfareData(
    { origin, destination, passengers, endDate: isRoundTrip }: AvailabilityRequest,
    ranges: DayRange[],
    loyalty: LoyaltyFilter,
  ) {
    const ways = [{ origin, destination }, ...(isRoundTrip ? [{ origin: destination, destination: origin }] : [])];
    const searches = ranges.flatMap(([beginDate, endDate]) =>
      ways.map((way) => ({ ...way, beginDate, endDate, passengers, loyalty, pricesOnly: true })),
    );
    const answers = searches.map((search) =>
      this.lowFares.getLowFare(search).pipe(
        map(({ data }) => data?.lowfare?.lowFareDateMarkets ?? []),
        // The failure has already been reported. The other answers are still useful.
        catchError(() => {
          this.loadedMonths.delete(monthOf(search.beginDate));
          return of([]);
        }),
      ),
    );
    return forkJoin(answers).pipe(map((markets) => markets.flat()));
  }

  private faresFrom(station = '') {
    const inPoints = this.displaysPoints();
    return getDayFares(inPoints ? this.pointsLowfareData() : this.cashLowfareData(), station, {
      inPoints,
      isCardholderDiscount: this.search.isCardholderDiscount(),
    });
  }
}
