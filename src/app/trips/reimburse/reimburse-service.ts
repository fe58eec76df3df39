import { computed, inject, Injectable, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, concatMap, defer, EMPTY, forkJoin, from, last, map, NEVER, of, switchMap, tap, throwError } from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { BookingInitService } from '../../core/api/booking-init-service';
import { failureOf } from '../../core/api/failure';
import { AfterChange } from '../../core/booking/after-change';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { newsOf, TRIP_CHANGED } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import { OpenOffers } from '../../core/booking/self-service/open-offers';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { AddOn, Booking } from '../../core/model/booking/booking';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { PaymentType } from '../../core/model/payment/payment-type';
import type { StationInformationMap } from '../../core/model/resources';
import { MobileReimburseRoutes } from '../../core/navigation/routes';
import { AdditionalInfoService } from '../../core/seats/additional-info-service';
import { duringCommit } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import type { KnownTrip } from '../trip/trip-reader';
import { TripReader } from '../trip/trip-reader';
import type { ReimbursementMethod } from './reimburse-totals';
import { getTotals, reimbursedAmounts } from './reimburse-totals';
import { reimbursementWords } from './reimburse-words';

/** The trip whose flights are reimbursed. */
export interface ReimburseTrip extends KnownTrip {
  /** The booking as the airline had it, without the live status, which may contradict it about a cancellation. */
  committed: Booking;
  stationInformation: StationInformationMap;
}

/** A completed reimbursement. */
export interface Reimbursement {
  method: ReimbursementMethod;
  /** The booking before the reimbursement. */
  booking: Booking;
  isReimbursed: readonly boolean[];
  /** The amounts for the chosen method. */
  points: number;
  dollars: number;
  /** The refund for the rental car, if the flights become a credit. */
  carRefund: number;
  paymentsUsed: string;
  stationInformation: StationInformationMap;
}

/** The state shared by the pages that reimburse flights the airline has changed, with a refund or a credit. */
@Injectable({ providedIn: 'root' })
export class ReimburseService {
  private readonly session = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly additional = inject(AdditionalInfoService);
  private readonly reader = inject(TripReader);
  private readonly stations = inject(StationDataAccessService);
  private readonly cases = inject(SelfServeApiService);
  private readonly offers = inject(OpenOffers);
  private readonly afterChange = inject(AfterChange);
  private readonly outdated = inject(OutdatedTrip);
  private readonly cars = inject(CarCancelService);
  private readonly purchases = inject(PurchaseEvents);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);
  private readonly notifications = inject(NotificationService);
  private readonly navigation = inject(NavController);

  private readonly bundlesInPoints = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BundlePoints);
  private readonly requestCell = signal<BookingRequest | null>(null);
  /** Null while no flight is being reimbursed. */
  readonly getBookingRequest = this.requestCell.asReadonly();
  private readonly tripCell = signal<ReimburseTrip | null>(null);
  readonly trip = this.tripCell.asReadonly();
  private readonly flagsCell = signal<readonly boolean[]>([]);
  /** In the order of the journeys; empty until the traveller has chosen. */
  readonly isReimbursingJourneyFlags = this.flagsCell.asReadonly();
  private readonly carCell = signal<AddOn | undefined>(undefined);
  /** The rental car that is cancelled with the flights. The traveller was warned about it. */
  readonly removedCar = this.carCell.asReadonly();
  /** The traveller's choice. The page sets it. */
  readonly reimbursementMethod = signal<ReimbursementMethod>('credit');
  private readonly reimbursementCell = signal<Reimbursement | null>(null);
  readonly reimbursement = this.reimbursementCell.asReadonly();

  private readonly choices = computed(() => this.trip()?.selfServableInfo.selfServableChoices ?? []);
  readonly allowRefund = computed(() => this.choices().includes(SelfServableChoice.REFUND));
  /** When a refund is on offer, the airline accepts a credit only if it offers both. */
  readonly allowCredit = computed(() => !this.allowRefund() || this.choices().includes(SelfServableChoice.CREDIT));
  readonly reimbursingEveryJourney = computed(() => this.isReimbursingJourneyFlags().every(Boolean));
  readonly totals = computed(() => {
    const trip = this.trip();
    return trip && getTotals(trip.booking, this.isReimbursingJourneyFlags(), this.removedCar(), this.bundlesInPoints());
  });
  /** The amounts and texts that the traveller is asked to confirm. */
  readonly confirmation = computed(() => {
    const [trip, totals, method] = [this.trip(), this.totals(), this.reimbursementMethod()];
    if (!trip || !totals) return null;
    const amounts = reimbursedAmounts(trip.booking, totals, method);
    const carRefund = method === 'credit' ? totals.carRefund : 0;
    return { ...amounts, ...reimbursementWords(method, amounts, carRefund), carRefund };
  });

  /** The code of a booking that was reimbursed as a whole, so that no page leads to it any more. */
  private goneLocator: string | null = null;

  constructor() {
    this.store.onLogOut$.subscribe(() => this.end());
  }

  beginReimburse(request: BookingRequest) {
    this.end();
    this.requestCell.set(request);
    // The query identifies the trip when the page is opened again.
    void this.navigation.navigateForward(MobileReimburseRoutes.SelectFlights, { queryParams: request });
  }

  /** Reads the trip once for all pages. If its guests have already decided elsewhere, opens the trip instead. */
  initializeService(): Observable<ReimburseTrip> {
    return defer(() => {
      const [request, known] = [this.getBookingRequest(), this.trip()];
      if (!request) return throwError(() => new Error('No flight is being given back.'));
      if (known?.booking.recordLocator === request.recordLocator) return of(known);
      return this.session.waitForToken().pipe(
        switchMap(() => this.additional.getBookingWithAdditionalInfo(request).pipe(this.orNull())),
        // The additional information is only needed for analytics, so the plain booking is enough.
        switchMap((booking) => (booking ? of(booking) : this.bookings.readCommitted(request))),
        switchMap((booking) =>
          forkJoin({
            committed: of(booking),
            known: this.reader.addStatus(booking, true),
            stationInformation: this.stations.getBookingStationInformation(booking, false),
          }),
        ),
        switchMap(({ known: read, ...others }) => {
          const { selfServableReason, unknown } = read.selfServableInfo;
          if (unknown === 'logIn') throw new Error('Without a login, nobody knows what the guests can decide about.');
          if (selfServableReason) return of({ ...read, ...others });
          return from(this.leaveForTrip(request)).pipe(
            switchMap((hasLeft) => (hasLeft ? NEVER : throwError(() => new Error('There is nothing to decide about the trip.')))),
          );
        }),
        tap((trip) => this.tripCell.set(trip)),
      );
    });
  }

  /** Decides whether the rental car is cancelled with these flights, and returns it. */
  decideCar(isReimbursing: readonly boolean[]): AddOn | undefined {
    const { booking, flightStatusResults } = this.trip()!;
    return this.cars.decide(booking, flightStatusResults[0], isReimbursing[0]);
  }

  /** `car` is the rental car that is cancelled with the flights, as decided before the warning. */
  startReimburseJourneys(isReimbursing: readonly boolean[], car?: AddOn) {
    this.flagsCell.set(isReimbursing);
    this.carCell.set(car);
    return this.navigation.navigateForward(MobileReimburseRoutes.NewFlights, { queryParams: this.getBookingRequest() });
  }

  /**
   * Sends the choice to the airline. Once the first flight is reimbursed, a later failure no longer counts as one. Ends without a value if
   * the traveller has logged out in another tab, because nothing is left to show on the next page.
   */
  confirmReimbursement(): Observable<Reimbursement> {
    return defer(() => {
      const { booking, committed, selfServableInfo } = this.trip()!;
      const choice = this.reimbursementMethod() === 'refund' ? SelfServableChoice.REFUND : SelfServableChoice.CREDIT;
      const chosen = booking.journeys.filter((_, i) => this.isReimbursingJourneyFlags()[i]).map(({ journeyKey }) => journeyKey);
      if (!chosen.length) return throwError(() => new Error('No flight was chosen.'));
      // Without a journey key, the request applies to the whole booking.
      const journeyKeys = this.reimbursingEveryJourney() ? [undefined] : chosen;
      const done: (string | undefined)[] = [];
      const reimbursed$ = this.refuseIfChanged(committed).pipe(
        switchMap(() => journeyKeys),
        concatMap((journeyKey) =>
          this.cases
            .resolve(selfServableInfo.selfServableReason!, { bookingKey: booking.bookingKey ?? '', choice, journeyKey })
            .pipe(tap(() => done.push(journeyKey))),
        ),
        last(),
        catchError((failure: unknown) => {
          if (!done.length) return throwError(() => failure);
          this.errors.processError(failure);
          this.flagsCell.set(booking.journeys.map(({ journeyKey }) => done.includes(journeyKey)));
          return of(null);
        }),
        switchMap(() => this.bookings.readCommitted(this.getBookingRequest()!).pipe(this.orNull())),
        map((updated) => this.finish(booking, updated)),
      );
      return duringCommit(this.store, () => reimbursed$).pipe(
        // The log-out waits until the airline has answered, and then clears everything before the answer arrives here.
        switchMap((reimbursement) => (this.getBookingRequest() ? of(reimbursement) : this.tellAfterLogOut())),
      );
    });
  }

  /** Whether the airline no longer has anything for the guests to decide about. False if it can't be read. */
  isDecided(): Observable<boolean> {
    return this.offers.hasOffer(this.trip()!.booking).pipe(
      map((isOffered) => !isOffered),
      catchError(() => of(false)),
    );
  }

  /** For a trip that is no longer as it was shown, or already decided: another try can't help, but the trip shows what it has come to. */
  leaveForTrip(request: BookingRequest, news = TRIP_CHANGED): Promise<boolean> {
    this.end();
    return this.outdated.showNews(news, request);
  }

  handleReimbursementSuccess() {
    return this.navigation.navigateRoot(MobileReimburseRoutes.Success, { queryParams: this.getBookingRequest() });
  }

  /** Whether the whole booking was reimbursed. */
  isGone(recordLocator: string) {
    return recordLocator === this.goneLocator;
  }

  /** Clears everything, so that a page that was left can't start a completed reimbursement again. */
  end() {
    this.requestCell.set(null);
    this.tripCell.set(null);
    this.flagsCell.set([]);
    this.carCell.set(undefined);
    this.reimbursementCell.set(null);
  }

  /**
   * Fails if the flights are no longer as the traveller has seen them. A new time also gives them new keys, and the airline would pay back
   * nothing for the old ones. If the trip can't be read, the traveller still gets the money.
   */
  private refuseIfChanged(before: Booking): Observable<unknown> {
    return this.bookings.readCommitted(this.getBookingRequest()!).pipe(
      this.orNull(),
      tap((now) => {
        const message = now && newsOf(before, now);
        if (message) throw failureOf({ code: ApiErrorCode.BookingChanged, message });
      }),
    );
  }

  private tellAfterLogOut(): Observable<never> {
    const text = 'Your flight is canceled, and your refund or credit is on its way.';
    void this.notifications.showSticky(text, { type: NotificationType.Success });
    return EMPTY;
  }

  private finish(booking: Booking, updated: Booking | null): Reimbursement {
    const { modalPointsTotal: points, modalDollarTotal: dollars, carRefund, paymentsUsed } = this.confirmation()!;
    const reimbursement = {
      method: this.reimbursementMethod(),
      booking,
      isReimbursed: this.isReimbursingJourneyFlags(),
      points,
      dollars,
      carRefund,
      paymentsUsed,
      stationInformation: this.trip()!.stationInformation,
    };
    this.reimbursementCell.set(reimbursement);
    if (this.reimbursingEveryJourney()) this.goneLocator = booking.recordLocator ?? null;
    // The booking may still contain the reimbursed flights, or may be unreadable. Removing just those flights keeps the boarding passes of
    // the others.
    const isGivenBack = (key: string) => booking.journeys.some(({ journeyKey }, i) => journeyKey === key && reimbursement.isReimbursed[i]);
    const { journeys, ...rest } = updated ?? booking;
    this.afterChange.follow(booking, { ...rest, journeys: journeys.filter(({ journeyKey }) => !isGivenBack(journeyKey)) });
    if (updated) void this.purchases.sendCancellationEvent(updated, booking, { selectedPaymentMethod: PaymentType.Refund }, true);
    return reimbursement;
  }

  private orNull<T>() {
    return catchError<T, Observable<null>>((failure: unknown) => {
      this.errors.processError(failure);
      return of(null);
    });
  }
}
