import { computed, inject, Injectable, signal } from '@angular/core';
import dayjs from 'dayjs';
import { BehaviorSubject, finalize, forkJoin, map, Observable, Subject, switchMap, takeUntil } from 'rxjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import type { LowFareDateMarket } from '../../../core/model/flights/low-fares';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { afterPaint } from '../../../ui/after-paint';
import { AvailabilityHelperService } from '../../results/availability/availability-helper-service';
import { LowFareService } from '../../results/low-fares/low-fare-service';
import type { DayFare } from './day-fares';
import { getDayFares } from './day-fares';
import type { DayRange } from './month-ranges';
import { getMonthRangesToLoad, monthOf } from './month-ranges';

/** The fare calendar: the search it was opened for, what the days of the months loaded cost, and the days picked, as "YYYY-MM-DD". */
@Injectable({ providedIn: 'root' })
export class FlexibleSearchService {
  private readonly lowFares = inject(LowFareService);
  private readonly search = inject(AvailabilityHelperService);
  private readonly notifications = inject(NotificationService);

  private readonly flexibleDatesSelectedSubject = new BehaviorSubject(false);
  /** Whether searches lead to the fare calendar first. It belongs to no search and outlives them all. */
  readonly flexibleDatesSelected$ = this.flexibleDatesSelectedSubject.asObservable();

  readonly availabilityRequest = signal<AvailabilityRequest | null>(null);
  readonly isRoundTrip = computed(() => !!this.availabilityRequest()?.endDate);

  /** Empty when none is picked. */
  readonly selectedDepartDate = signal('');
  readonly selectedReturnDate = signal('');
  /** The days whose months the two calendars show. */
  readonly calendarDepartDate = signal('');
  readonly calendarReturnDate = signal('');
  private hasInteractedWithReturn = false;

  private readonly cashLowfareData = signal<readonly LowFareDateMarket[]>([]);
  private readonly pointsLowfareData = signal<readonly LowFareDateMarket[]>([]);
  /** Those on their way too, and those whose load failed: none is asked for twice. */
  private readonly loadedMonths = new Set<string>();
  private readonly loadsUnderWay = signal(0);
  readonly isLoadingData = computed(() => this.loadsUnderWay() > 0);
  private readonly newSearch = new Subject<void>();

  readonly displaysPoints = computed(() => this.search.loyaltyType() === LoyaltyFilter.PointsOnly);
  private readonly departFares = computed(() => this.faresFrom(this.availabilityRequest()?.origin));
  private readonly returnFares = computed(() => this.faresFrom(this.availabilityRequest()?.destination));

  updateFlexibleDatesSelected() {
    this.flexibleDatesSelectedSubject.next(!this.flexibleDatesSelectedSubject.value);
  }

  /** Begins anew for a search, with its days picked. */
  setupParametersFromAvailabilityRequest(request: AvailabilityRequest) {
    this.clearParameters();
    this.availabilityRequest.set(request);
    this.hasInteractedWithReturn = false;
    // A link may be older than its days.
    const [departure, back] = [request.beginDate, request.endDate ?? ''].map((day) => (day < today() ? '' : day)) as [string, string];
    this.selectedDepartDate.set(departure);
    this.calendarDepartDate.set(departure);
    this.selectedReturnDate.set(back);
    this.calendarReturnDate.set(back);
  }

  /** Forgets the search and its fares, those on their way too. */
  clearParameters() {
    this.newSearch.next();
    this.availabilityRequest.set(null);
    this.cashLowfareData.set([]);
    this.pointsLowfareData.set([]);
    this.loadedMonths.clear();
  }

  /** Loads the months between two days that are still missing, in dollars and in points. */
  loadData(beginDate: string, endDate: string) {
    const request = this.availabilityRequest();
    const ranges = getMonthRangesToLoad(beginDate, endDate, this.loadedMonths);
    if (!request || !ranges.length) return;
    for (const [first] of ranges) this.loadedMonths.add(monthOf(first));
    this.loadsUnderWay.update((count) => count + 1);
    painted
      .pipe(
        switchMap(() =>
          forkJoin([LoyaltyFilter.MonetaryOnly, LoyaltyFilter.PointsOnly].map((loyalty) => this.getLowfareData(request, ranges, loyalty))),
        ),
        takeUntil(this.newSearch),
        finalize(() => this.loadsUnderWay.update((count) => count - 1)),
      )
      .subscribe({
        next: ([cash = [], points = []]) => {
          this.cashLowfareData.update((known) => [...known, ...cash]);
          this.pointsLowfareData.update((known) => [...known, ...points]);
        },
        error: () => {
          const text = "We couldn't load all the fares. Days without a price may still have flights.";
          void this.notifications.showNotification(text, { type: NotificationType.Error });
        },
      });
  }

  /** What a day costs in the currency shown; nothing when it can't be picked. */
  fareOn(day: string, isDepart: boolean): DayFare | undefined {
    return day < today() ? undefined : (isDepart ? this.departFares() : this.returnFares()).get(day);
  }

  selectedDate(isDepart: boolean) {
    return isDepart ? this.selectedDepartDate() : this.selectedReturnDate();
  }

  /** Picks a day for one way, and gives up that of the other when it no longer fits. */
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

  /** The return calendar follows the other one until a day is picked on it. */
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
    return forkJoin(searches.map((search) => this.lowFares.getLowFare(search))).pipe(
      map((answers) => answers.flatMap(({ data }) => data?.lowfare?.lowFareDateMarkets ?? [])),
    );
  }

  private faresFrom(station = '') {
    const inPoints = this.displaysPoints();
    return getDayFares(inPoints ? this.pointsLowfareData() : this.cashLowfareData(), station, {
      inPoints,
      isCardholderDiscount: this.search.isCardholderDiscount(),
    });
  }
}

/** The tap that turned a month is answered before so many requests are made. */
const painted = new Observable<void>((subscriber) =>
  afterPaint(() => {
    subscriber.next();
    subscriber.complete();
  }),
);
const today = () => dayjs().format(ISO_DATE_FORMAT);
