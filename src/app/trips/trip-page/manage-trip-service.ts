import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Params } from '@angular/router';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import {
  catchError,
  combineLatest,
  concat,
  defer,
  EMPTY,
  filter,
  finalize,
  ignoreElements,
  map,
  of,
  retry,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { errorEntryOf } from '../../core/api/failure';
import { BookingVisits } from '../../core/booking/booking-visits';
import { LookupErrorCode } from '../../core/booking/my-trips-documents';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { OpenOffers } from '../../core/booking/self-service/open-offers';
import type { Booking } from '../../core/model/booking/booking';
import { keepLastName } from '../../core/state/last-names';
import { ownLastName } from '../../core/state/own-last-name';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { hasOpenChoices } from '../trip/lost-flights';
import { orSavedCopy } from '../trip/or-saved-copy';
import { TripCopies } from '../trip/trip-copies';
import type { LoadedTrip } from '../trip/trip-service';
import { TripService } from '../trip/trip-service';
import { buildTripsFromJourneys } from './build-trips-from-journeys';
import { newsOfTrip } from './news-of-trip';
import { TripNotice } from './trip-notice';

/** The trip that a page shows. */
export interface TripAddress {
  recordLocator: string;
  /** By default the signed-in traveller's. */
  lastName?: string;
  isOffline: boolean;
  /** The page to open if the trip can't be loaded. */
  fallbackRoute: string;
}

/** How long, in milliseconds, to wait until it is known who is signed in. */
const WHO_ASKS_LIMIT = 5000;
/** The same if the address has no last name: without the member's own, the trip can't be opened. */
const OWN_NAME_LIMIT = 30_000;

/** The time between attempts to load a trip without a network. Together they last until the app is sure that the network is gone. */
const RETRY_MILLIS = 2000;

const { MT24, MT25, MT26 } = LookupErrorCode;

/** How an action on the trip has ended. "outdated": it hasn't begun, because the trip has changed since the page showed it. */
export type Ending<T> = { is: 'done'; value: T } | { is: 'failed'; failure: unknown } | { is: 'outdated' };

export interface ActOptions {
  /** A dialog passes the trip for which it was shown, because the page may have read a newer one behind it. */
  shown?: LoadedTrip | null;
  /** Set for work with which the guests give up whatever the airline offers them. */
  endsOffer?: boolean;
}

/** The state shared by all parts of a trip's page: the trip, and whether an action is running. Has the lifetime of the page. */
@Injectable()
export class ManageTripService {
  private readonly tripService = inject(TripService);
  private readonly offers = inject(OpenOffers);
  private readonly visits = inject(BookingVisits);
  private readonly store = inject(StoreService);
  private readonly notice = inject(TripNotice);
  private readonly copies = inject(TripCopies);
  private readonly orCopy = orSavedCopy();
  private readonly errors = inject(ErrorService);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);
  /** Undefined while another page is shown. */
  private address?: TripAddress;
  /** What an action has found out about the trip. It is told once the trip is loaded again, because each load closes the message. */
  private news = '';
  private readonly left = new Subject<void>();
  readonly left$ = this.left.asObservable();

  private readonly code = signal('');
  /** Null if another page has opened a different trip in the meantime. */
  readonly trip = computed(() => {
    const trip = this.tripService.trip();
    return trip?.originalPnr === this.code() ? trip : null;
  });
  /** True while the trip is loading, and during an action that changes it or opens another page. */
  readonly loading = signal(true);
  /** While this is false, the page may show the trip as it was before a change, for example with a cancelled flight. */
  readonly hasLoaded = signal(false);
  readonly customerNumber = signal<string | null>(null);
  readonly lastName = computed(() => this.trip()?.retrieveBookingRequest.lastName ?? '');
  readonly destination = computed(() => destinationOf(this.trip()));
  readonly canRequestReceipt = computed(() => !!this.trip() && !this.trip()!.interlineBooking && !this.trip()!.offlineView);
  readonly canAddProgramNumber = computed(() => !!this.trip() && !this.trip()!.offlineView);

  constructor() {
    // The outcome of a change may arrive after the traveller has come back to the trip.
    this.copies.forgotten$
      .pipe(
        filter((code) => code === this.trip()?.recordLocator),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.renew());
    // The traveller may have signed out in another tab.
    this.store.onLogOut$.pipe(takeUntilDestroyed()).subscribe(() => {
      if (this.address) void this.navigation.navigateBack(this.address.fallbackRoute);
    });
  }

  /** Loads the trip again. If that fails, the traveller is told and the previous page opens. */
  initialize(address: TripAddress): Observable<LoadedTrip> {
    return defer(() => {
      const isNewVisit = this.isLeft();
      this.address = address;
      if (isNewVisit) this.news = '';
      this.code.set(address.recordLocator);
      this.notice.takeBack();
      this.loading.set(true);
      const load$ = this.whoAsks(address).pipe(
        switchMap((ownName) => {
          const lastName = address.lastName || ownName;
          const isNameMissing = !lastName && !address.isOffline && !this.store.snapshot().authenticated;
          // My Trips asks for the last name.
          if (isNameMissing)
            return this.goBack(address.fallbackRoute, this.isFromHistory() ? {} : { recordLocator: address.recordLocator });
          return this.tripService.findBooking({ ...address, lastName, isNewVisit });
        }),
        // Once the app is sure that the network is gone, it opens the trip's saved copy in place of this page.
        retry({
          count: 2,
          delay: (failure: unknown) => (address.isOffline || navigator.onLine ? throwError(() => failure) : timer(RETRY_MILLIS)),
        }),
      );
      const isSaved = (failure: unknown) => (address.isOffline || mistakeOf(failure) ? of(false) : this.findCopy(address));
      return this.orCopy(load$, isSaved).pipe(
        tap(() => {
          this.loading.set(false);
          this.hasLoaded.set(true);
          if (this.news) this.notice.tell(this.news);
          this.news = '';
        }),
        catchError((failure: unknown) => {
          const mistake = mistakeOf(failure);
          if (!mistake) this.errors.processError(failure);
          // A mistyped name must not keep members from their own trip.
          else keepLastName(address.recordLocator, '');
          this.notice.tell(mistake ?? 'Could not load booking at this time.');
          return this.goBack(address.fallbackRoute);
        }),
        takeUntil(this.left),
      );
    });
  }

  /** Called when the traveller leaves the page. Until the page is entered again, it neither loads the trip nor opens other pages. */
  leave() {
    this.address = undefined;
    this.left.next();
  }

  isLeft() {
    return !this.address;
  }

  /** Reloads the trip after a change that was made on this page. */
  refreshBooking() {
    if (this.address) this.initialize(this.address).subscribe();
  }

  /** Loads the trip again because something has become of it, and then says what. */
  showNews(news: string) {
    this.news = news;
    this.refreshBooking();
  }

  /** Reads the trip again while the page goes on showing it. If that fails, nothing changes. */
  renew() {
    const trip = this.trip();
    if (!trip || this.isLeft() || trip.offlineView || this.loading()) return;
    const { lastName } = trip.retrieveBookingRequest;
    this.tripService
      .findBooking({ recordLocator: trip.originalPnr, lastName, isOffline: false, isRenewal: true })
      .pipe(
        catchError(() => EMPTY),
        takeUntil(this.left),
      )
      .subscribe();
  }

  /**
   * Takes the trip into the session and runs `work` on it, while the page is busy. Emits how it has ended, unless the work ends without a
   * value. After a failure, the message `failed` is shown unless the error catalogue has already shown one. If the trip has changed since the
   * page was loaded, the work doesn't begin, and the page shows the trip as it is now.
   */
  act<T>(work: (booking: Booking, keep: () => void) => Observable<T>, failed: string, options: ActOptions = {}): Observable<Ending<T>> {
    return defer(() => {
      const trip = this.trip();
      if (!trip) return EMPTY;
      this.notice.takeBack();
      this.loading.set(true);
      let ending: Ending<T> | undefined;
      const workIfUnchanged = (booking: Booking, keep: () => void) =>
        this.newsSince(options.shown ?? trip, booking, options.endsOffer).pipe(
          switchMap((news) => {
            this.news = news;
            if (news) ending = { is: 'outdated' };
            return news ? EMPTY : work(booking, keep);
          }),
        );
      const acted$ = this.visits.during(trip.retrieveBookingRequest, workIfUnchanged).pipe(
        tap((value) => (ending = { is: 'done', value })),
        catchError((failure: unknown) => {
          ending = { is: 'failed', failure };
          this.errors.processError(failure);
          this.notice.tell(failed, { failure });
          return EMPTY;
        }),
        finalize(() => {
          this.loading.set(false);
          if (this.news) this.refreshBooking();
        }),
      );
      // Whoever hears of the ending may load the trip again, so the page must no longer be busy.
      return concat(
        acted$.pipe(ignoreElements()),
        defer((): Observable<Ending<T>> => (ending ? of(ending) : EMPTY)),
      );
    });
  }

  /** Tells whether the device has a copy of the trip. It opens only with a last name, so if none is known, this keeps the one in the copy. */
  private findCopy({ recordLocator, lastName }: TripAddress): Observable<boolean> {
    return this.copies.read(recordLocator).pipe(
      tap((copy) => {
        const isNameKnown = !!lastName || !!ownLastName(this.store);
        if (copy && !isNameKnown) keepLastName(recordLocator, copy.booking.passengers[0]?.value.name?.last ?? '');
      }),
      map(Boolean),
    );
  }

  private newsSince(shown: LoadedTrip, booking: Booking, endsOffer = false): Observable<string> {
    const news = newsOfTrip(shown.booking, booking);
    if (news || !endsOffer || hasOpenChoices(shown)) return of(news);
    return this.offers.hasOffer(booking).pipe(
      catchError(() => of(false)),
      map((isOffered) => (isOffered ? TRIP_CHANGED : '')),
    );
  }

  /** After a sign-out, nobody may see the member's code when they go back. */
  private isFromHistory() {
    const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    const { trigger } = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation() ?? {};
    return load?.type === 'back_forward' || trigger === 'popstate';
  }

  private goBack(route: string, queryParams?: Params) {
    // Otherwise the browser's Back button would lead here again.
    void this.navigation.navigateBack(route, { replaceUrl: true, queryParams }).finally(() => this.loading.set(false));
    return EMPTY;
  }

  /** The last name of the signed-in member, or an empty string. Offline it doesn't wait for the sign-in. */
  private whoAsks({ isOffline, lastName }: TripAddress): Observable<string> {
    if (isOffline) return of(ownLastName(this.store));
    return this.store.authenticated$.pipe(
      filter((isSignedIn) => isSignedIn !== null),
      switchMap((isSignedIn) => (isSignedIn ? combineLatest([this.store.user$, this.store.customerNumberNullable$]) : of([null, null]))),
      take(1),
      timeout({ first: lastName ? WHO_ASKS_LIMIT : OWN_NAME_LIMIT, with: () => of([null, null] as const) }),
      map(([user, customerNumber]) => {
        this.customerNumber.set(customerNumber);
        return user?.profile?.lastName ?? '';
      }),
    );
  }
}

/** The airline's message if the code or the last name is wrong. */
function mistakeOf(failure: unknown): string | undefined {
  const { code, message } = errorEntryOf(failure);
  return [MT24, MT25, MT26].some((each) => each === code) ? message : undefined;
}

/** The trip's destination: that of the flights, or else of the hotel or the car. */
function destinationOf(trip: LoadedTrip | null): string {
  if (!trip) return '';
  const { booking, hotelBooking, activeCarOnBooking, stationInformation } = trip;
  const byPlane = buildTripsFromJourneys(booking)[0]?.destination;
  const station = byPlane ?? hotelBooking?.itinerary?.destination_station ?? activeCarOnBooking?.summary?.beginLocation ?? '';
  return stationInformation[station]?.locationName ?? '';
}
