import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  combineLatest,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  forkJoin,
  interval,
  map,
  merge,
  startWith,
  Subscription,
  switchMap,
  take,
  tap,
  timeout,
} from 'rxjs';
import { journeyEligibleForCheckIn } from '../../core/flight-status/check-in-eligibility';
import { futureJourneyFilter } from '../../core/model/booking/booking-filters';
import { airlineNow } from '../../core/model/time/airline-now';
import { MINUTE } from '../../core/model/time/time-lengths';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NetworkService } from '../../platform/network/network-service';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import type { NextTripDisplayData } from './next-trip-data';
import type { NextTripCacheEntry } from './next-trip-entry';
import { isValidEntry, nextTripEntry } from './next-trip-entry';
import { NextTripService } from './next-trip-service';
import { NextTripSource } from './next-trip-source';

const MINUTES_BETWEEN_BACKGROUND_REFRESH = 1;
const REFRESHES_PER_SEARCH = 5;
const LONGEST_WAIT = 30_000;

type Shown = Partial<NextTripDisplayData>;
const NO_TRIP: Shown = {};

const hasTrip = (data: Shown | null): data is NextTripDisplayData => !!data?.statusResult;
const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** The working implementation of `NextTripService`. Runs only one request at a time, so that an older answer can't replace a newer one. */
@Injectable({ providedIn: 'root' })
export class MobileNextTripService extends NextTripService {
  private readonly source = inject(NextTripSource);
  private readonly store = inject(StoreService);
  private readonly network = inject(NetworkService);
  private readonly storage = inject(StorageService);
  private readonly errors = inject(ErrorService);
  private readonly notifications = inject(NotificationService);
  private readonly router = inject(Router);

  private readonly nextTripDisplayDataSubject = new BehaviorSubject<Shown | null>(null);
  readonly nextTripDisplayData$ = combineLatest([
    this.nextTripDisplayDataSubject.pipe(filter(StoreService.nullUndefinedFilter)),
    merge(interval(MINUTE), this.store.appIsOpen$).pipe(startWith(0)),
  ]).pipe(
    // Check-in opens and closes without new data.
    map(([data]) => ({ data, isOpen: hasTrip(data) && journeyEligibleForCheckIn(data.statusResult.journey, data.statusResult) })),
    distinctUntilChanged((one, other) => one.data === other.data && one.isOpen === other.isOpen),
    map(({ data, isOpen }) => (hasTrip(data) ? { ...data, eligibleForCheckIn: isOpen } : data)),
  );
  nextTripJourneyKey: string | null | undefined = '';

  private readonly now = signal(Date.now());
  private readonly lastUpdatedData = signal(Date.now());
  readonly minutesAgo = computed(() => Math.max(0, Math.trunc((this.now() - this.lastUpdatedData()) / MINUTE)));

  private work?: { kind: 'search' | 'refresh'; answers: Subscription };
  /** The callbacks to run when the current work has ended. */
  private waiting: (() => void)[] = [];
  private refreshes = 0;
  private backgroundRefreshTimeout?: ReturnType<typeof setInterval>;
  private freshDataInterval?: ReturnType<typeof setInterval>;
  private failureToast?: Promise<ToastReference>;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => {
      clearInterval(this.freshDataInterval);
      this.safeStopBackgroundRefresh();
      this.work?.answers.unsubscribe();
    });
    this.showKeptTrip();
    // Timers stand still while the phone sleeps, so the age is counted again before the traveller sees the trip.
    merge(this.store.appIsOpen$, this.router.events)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.tick());
    // An expired login removes the trip, as signing out does.
    const signedOut$ = this.store.authenticated$.pipe(filter((isSignedIn) => isSignedIn === false));
    signedOut$.pipe(takeUntilDestroyed()).subscribe(() => this.deleteCachedNextTrip());
    // A renewed login announces the same traveller again.
    this.store.userNullable$
      .pipe(
        distinctUntilChanged((one, other) => !one === !other && one?.id === other?.id),
        filter(Boolean),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.findNextTrip());
  }

  get findingNextTrip() {
    return this.work?.kind === 'search';
  }

  findNextTrip(done?: () => void) {
    const found$ = this.online().pipe(
      switchMap(() => this.source.find(this.nextTripDisplayDataSubject.value)),
      tap((trip) => (trip ? this.keep(trip) : this.forget())),
    );
    this.begin('search', found$, (failure) => this.errors.processError(failure), done);
  }

  refreshNextTripData(done?: () => void) {
    const shown = this.nextTripDisplayDataSubject.value;
    if (this.findingNextTrip) done?.();
    else if (this.work) this.waiting.push(done ?? (() => undefined));
    // After a new time, the flight has new keys, and its status under the old ones never says so.
    else if (!hasTrip(shown) || ++this.refreshes % REFRESHES_PER_SEARCH === 0) this.findNextTrip(done);
    else
      this.begin('refresh', this.source.renew(shown).pipe(tap((trip) => this.follow(shown, trip))), (failure) => this.tell(failure), done);
  }

  deleteCachedNextTrip(done?: () => void) {
    this.forget();
    this.nextTripJourneyKey = null;
    this.work?.answers.unsubscribe();
    this.end();
    done?.();
  }

  safeStartBackgroundRefresh() {
    // Without a trip there is nothing to refresh, and no reason to search every minute.
    this.backgroundRefreshTimeout ??= setInterval(() => {
      if (hasTrip(this.nextTripDisplayDataSubject.value)) this.refreshNextTripData();
    }, MINUTES_BETWEEN_BACKGROUND_REFRESH * MINUTE);
  }

  safeStopBackgroundRefresh() {
    clearInterval(this.backgroundRefreshTimeout);
    this.backgroundRefreshTimeout = undefined;
  }

  getNextTripFlightStatusResults() {
    return this.source.getNextTripFlightStatusResults();
  }

  private showKeptTrip() {
    this.storage.getItem<NextTripCacheEntry>(AppStorageKey.NextTripCache).subscribe((entry) => {
      // Anything known by now is newer.
      if (!entry || this.nextTripDisplayDataSubject.value) return;
      if (!isValidEntry(entry, airlineNow())) return void this.storage.removeItem(AppStorageKey.NextTripCache);
      this.countAgeFrom(entry.confirmedAt ?? Date.now());
      this.emitNextTripDisplayData(entry.nextTripDisplayData);
    });
  }

  /**
   * Emits once the traveller and the connection are known, and the airline can be reached. Otherwise completes without a value, because
   * there is no trip without a sign-in, and nothing changes offline.
   */
  private online(): Observable<unknown> {
    return defer(() => {
      if (this.store.authenticatedSubject.value === false) return EMPTY;
      return forkJoin([this.store.user$.pipe(take(1)), this.network.networkConnection$.pipe(take(1))]);
    }).pipe(
      timeout({ first: LONGEST_WAIT, with: () => EMPTY }),
      filter(([, { connected }]) => connected),
    );
  }

  /** Replaces the work in progress. Callbacks that waited for the old work now wait for the new. */
  private begin(kind: 'search' | 'refresh', work$: Observable<unknown>, failed: (failure: unknown) => void, done?: () => void) {
    if (done) this.waiting.push(done);
    this.work?.answers.unsubscribe();
    const answers = new Subscription();
    this.work = { kind, answers };
    answers.add(
      work$.subscribe({
        error: (failure: unknown) => {
          failed(failure);
          this.end();
        },
        complete: () => this.end(),
      }),
    );
  }

  private end() {
    this.work = undefined;
    for (const done of this.waiting.splice(0)) done();
  }

  /** If a refresh finds another self-service case, or the end of the journey, the booking must be read again. */
  private follow(shown: NextTripDisplayData, trip: NextTripDisplayData) {
    this.keep(trip);
    this.dismissFailure();
    const isOver = !futureJourneyFilter(trip.statusResult.journey, trip.statusResult, false);
    if (isOver || trip.selfServableReason !== shown.selfServableReason) this.findNextTrip();
  }

  /** Shows only one error, however long the failures last, and only on home: elsewhere it could cover a payment. */
  private tell(failure: unknown) {
    this.errors.processError(failure);
    const isOnHome = () => this.router.url.startsWith(MobileOtherRoutes.Home);
    if (this.failureToast || !isOnHome()) return;
    const text = 'Unable to refresh status info at this time. Please try again later.';
    this.failureToast = this.notifications.showSticky(text, { type: NotificationType.Error });
    const hasLeft$ = this.router.events.pipe(filter((event) => event instanceof NavigationEnd && !isOnHome()));
    hasLeft$.pipe(take(1)).subscribe(() => this.dismissFailure());
  }

  private dismissFailure() {
    void this.failureToast?.then((toast) => this.notifications.dismiss(toast));
    this.failureToast = undefined;
  }

  /** The airline has confirmed the trip, changed or not. */
  private keep(trip: NextTripDisplayData) {
    const now = Date.now();
    this.countAgeFrom(now);
    this.storage.setItem(AppStorageKey.NextTripCache, nextTripEntry(trip, now));
    if (!isSame(trip, this.nextTripDisplayDataSubject.value)) this.emitNextTripDisplayData(trip);
  }

  /** Restarts the timer at the confirmation, so that each minute is counted on time. */
  private countAgeFrom(confirmedAt: number) {
    this.lastUpdatedData.set(confirmedAt);
    this.tick();
    clearInterval(this.freshDataInterval);
    this.freshDataInterval = setInterval(() => this.tick(), MINUTE);
  }

  private tick() {
    this.now.set(Date.now());
  }

  private forget() {
    this.storage.removeItem(AppStorageKey.NextTripCache);
    this.emitNextTripDisplayData(NO_TRIP);
  }

  private emitNextTripDisplayData(data: Shown) {
    this.nextTripJourneyKey = data.statusResult?.journey.journeyKey;
    this.nextTripDisplayDataSubject.next(data);
  }
}
