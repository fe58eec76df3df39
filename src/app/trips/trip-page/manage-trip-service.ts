import { computed, inject, Injectable, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import {
  catchError,
  combineLatest,
  defer,
  EMPTY,
  filter,
  finalize,
  map,
  of,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
  timeout,
} from 'rxjs';
import { errorEntryOf } from '../../core/api/failure';
import { wasTold } from '../../core/api/refusal';
import { BookingVisits } from '../../core/booking/booking-visits';
import { LookupErrorCode } from '../../core/booking/my-trips-documents';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import type { LoadedTrip } from '../trip/trip-service';
import { TripService } from '../trip/trip-service';
import { buildTripsFromJourneys } from './build-trips-from-journeys';
import { SavedCompanionsService } from './saved-companions-service';
import { TripNotice } from './trip-notice';

/** Which trip a page shows. */
export interface TripAddress {
  recordLocator: string;
  /** Without one the signed-in traveller's own. */
  lastName?: string;
  isOffline: boolean;
  /** Where the page leads when the trip can't be loaded. */
  fallbackRoute: string;
}

/** So long, in milliseconds, a trip waits until it is known who asks. */
const WHO_ASKS_LIMIT = 5000;

const { MT24, MT25, MT26, MT27 } = LookupErrorCode;

/** What the trip's page and all parts of it share: the trip, and whether something is being done to it. One lives as long as its page. */
@Injectable()
export class ManageTripService {
  private readonly tripService = inject(TripService);
  private readonly visits = inject(BookingVisits);
  private readonly companions = inject(SavedCompanionsService);
  private readonly store = inject(StoreService);
  private readonly notice = inject(TripNotice);
  private readonly errors = inject(ErrorService);
  private readonly navigation = inject(NavController);
  /** None while the page is left. */
  private address?: TripAddress;
  private readonly left = new Subject<void>();
  readonly left$ = this.left.asObservable();

  private readonly code = signal('');
  /** Null when another page has opened another one since. */
  readonly trip = computed(() => {
    const trip = this.tripService.trip();
    return trip?.originalPnr === this.code() ? trip : null;
  });
  /** While the trip is loaded, and while an action that leads on is under way. */
  readonly loading = signal(true);
  readonly customerNumber = signal<string | null>(null);
  readonly lastName = computed(() => this.trip()?.retrieveBookingRequest.lastName ?? '');
  readonly destination = computed(() => destinationOf(this.trip()));
  readonly canRequestReceipt = computed(() => !!this.trip() && !this.trip()!.interlineBooking && !this.trip()!.offlineView);
  readonly canAddProgramNumber = computed(() => !!this.trip() && !this.trip()!.offlineView);

  /** Loads the trip anew. One that can't be loaded is told of, and gives way to the page it was opened from. */
  initialize(address: TripAddress): Observable<LoadedTrip> {
    return defer(() => {
      this.address = address;
      this.code.set(address.recordLocator);
      void this.notice.takeBack();
      this.loading.set(true);
      return this.whoAsks(address).pipe(
        switchMap((ownName) => this.tripService.findBooking({ ...address, lastName: address.lastName || ownName })),
        tap(({ booking, savedContacts }) => {
          this.companions.storeSelectedCompanionsOnBooking(booking, savedContacts);
          this.loading.set(false);
        }),
        catchError((failure: unknown) => {
          const mistake = mistakeOf(failure);
          if (!mistake) this.errors.processError(failure);
          this.notice.tell(mistake ?? 'Could not load booking at this time.');
          void this.navigation.navigateBack(address.fallbackRoute).finally(() => this.loading.set(false));
          return EMPTY;
        }),
        takeUntil(this.left),
      );
    });
  }

  /** The page gives way to another one, and loads the trip anew when it is entered again. Until then it neither loads nor leads anywhere. */
  leave() {
    this.address = undefined;
    this.left.next();
  }

  isLeft() {
    return !this.address;
  }

  /** After something has changed the trip where it stands. */
  refreshBooking() {
    if (this.address) this.initialize(this.address).subscribe();
  }

  /**
   * Takes the trip into the session and does something to it there. Meanwhile the page is busy. A failure is told in the page's words, but
   * for codes that the catalogue tells of by itself, and the stream ends without a value.
   */
  act<T>(work: (booking: Booking, keep: () => void) => Observable<T>, failed: string): Observable<T> {
    return defer(() => {
      const trip = this.trip();
      if (!trip) return EMPTY;
      void this.notice.takeBack();
      this.loading.set(true);
      return this.visits.during(trip.retrieveBookingRequest, work).pipe(
        catchError((failure: unknown) => {
          this.errors.processError(failure);
          if (!wasTold(failure)) this.notice.tell(failed);
          return EMPTY;
        }),
        finalize(() => this.loading.set(false)),
      );
    });
  }

  /** The last name of the member who asks, if there is one. The copy on the device waits for nobody. */
  private whoAsks({ isOffline }: TripAddress): Observable<string> {
    if (isOffline) return of(this.store.snapshot().user?.profile?.lastName ?? '');
    return this.store.authenticated$.pipe(
      filter((isSignedIn) => isSignedIn !== null),
      switchMap((isSignedIn) => (isSignedIn ? combineLatest([this.store.user$, this.store.customerNumberNullable$]) : of([null, null]))),
      take(1),
      timeout({ first: WHO_ASKS_LIMIT, with: () => of([null, null] as const) }),
      map(([user, customerNumber]) => {
        this.customerNumber.set(customerNumber);
        return user?.profile?.lastName ?? '';
      }),
    );
  }
}

/** The airline's own words for a code or a name that opens no trip. */
function mistakeOf(failure: unknown): string | undefined {
  const { code, message } = errorEntryOf(failure);
  return [MT24, MT25, MT26, MT27].some((each) => each === code) ? message : undefined;
}

/** Where the trip leads: by plane, else to the hotel or the car. */
function destinationOf(trip: LoadedTrip | null): string {
  if (!trip) return '';
  const { booking, hotelBooking, activeCarOnBooking, stationInformation } = trip;
  const byPlane = buildTripsFromJourneys(booking)[0]?.destination;
  const station = byPlane ?? hotelBooking?.itinerary?.destination_station ?? activeCarOnBooking?.summary?.beginLocation ?? '';
  return stationInformation[station]?.locationName ?? '';
}
