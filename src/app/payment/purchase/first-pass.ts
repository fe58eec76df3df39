import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import {
  AsyncSubject,
  catchError,
  defaultIfEmpty,
  filter,
  finalize,
  forkJoin,
  from,
  map,
  merge,
  NEVER,
  of,
  retry,
  skip,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  throwIfEmpty,
  timeout,
} from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { BookingBalanceService } from '../../core/booking/booking-balance-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { newsOf } from '../../core/booking/news-of';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { amountsDue, sumOfPayments, unchargedPayments } from '../../core/model/payment/uncharged-payments';
import { changesBookedTrip, flowOf } from '../../core/navigation/flow';
import { AdditionalInfoService } from '../../core/seats/additional-info-service';
import { getSeatDifferences } from '../../core/seats/seat-differences';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { isCarTakenBack } from '../../travel-commerce/cars/car-items';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { ownNumbers } from '../changes/credited-account';
import type { PaymentSummary } from '../changes/payment-summary';
import { PaymentSummaryService } from '../changes/payment-summary-service';
import type { RefundSummary } from '../changes/refund-summary';
import { summarizeRefundsAndCredits } from '../changes/refund-summary';
import { quickEditAddress } from '../summary/summary-flow';
import { Balances } from './balances';

/** What a payment page has to know before it shows a price. During a visit, only a payment that was charged in part changes these facts. */
export interface PassFacts {
  /** Empty for a booking that hasn't been made yet. */
  recordLocator: string;
  /** The booking as the airline had it when the page opened; null for a booking that hadn't been made yet. */
  committed: Booking | null;
  /** The booking as the airline has made or changed it since, if it has charged only a part of the price. */
  halfPaid?: Booking;
  summary: PaymentSummary | null;
  refunds: RefundSummary | null;
}

/** How long to wait at most for anything that a payment can do without. */
const PATIENCE_MILLIS = 5000;

/** Reads everything that a payment page needs, each part with a time limit. */
@Injectable({ providedIn: 'root' })
export class FirstPass {
  private readonly trip = inject(TripInHand);
  private readonly bookings = inject(BookingDataService);
  private readonly additional = inject(AdditionalInfoService);
  private readonly orders = inject(TravelCommerceService);
  private readonly paidCar = inject(CarCancelService);
  private readonly hotels = inject(ExpediaService);
  private readonly balances = inject(Balances);
  private readonly balance = inject(BookingBalanceService);
  private readonly summaries = inject(PaymentSummaryService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);

  private readonly readsOrder = signal(false);
  /** Whether the rental car's order may still arrive, even after the page has stopped waiting for it. */
  readonly isOrderAwaited = this.readsOrder.asReadonly();

  /**
   * Fails without the booking, or without the committed booking that a change is compared with: the change would otherwise be shown and
   * charged like a new booking. Also fails if the trip has lost a flight since the traveller began to change it, or if nothing is left of
   * the change. After `ended$`, late answers change nothing.
   */
  run(ended$: Observable<unknown>): Observable<PassFacts> {
    const facts$ = this.trip.read().pipe(
      switchMap((held) => this.withItsCars(held).pipe(map((booking) => [held, booking] as const))),
      switchMap(([held, booking]) => {
        if (!booking) throw failureOf({ message: 'There is no booking to pay for.' });
        const compared$ = this.trip.readCommitted(booking).pipe(
          tap((committed) => committed && this.compareWithStart(committed)),
          tap((committed) => this.refuseEmptyChange(held, booking, committed)),
          tap((committed) => this.nameSeats(booking, committed)),
          switchMap((committed) =>
            forkJoin([this.readSummary(booking, committed), this.readRefunds(booking, committed).pipe(catchError(() => of(null)))]).pipe(
              map(([summary, refunds]) => ({ recordLocator: booking.recordLocator ?? '', committed, summary, refunds })),
            ),
          ),
        );
        // After a reload, the order can only be read once the booking is known.
        return forkJoin([compared$, this.readOrder(ended$)]).pipe(map(([facts]) => facts));
      }),
    );
    return forkJoin([facts$, this.hotels.initSelectedHotel(), this.balances.read()]).pipe(map(([facts]) => facts));
  }

  /**
   * After a reload, nobody knows how the trip was when the change began, so from here on it is compared with what this page shows. Nothing
   * is compared for wifi on board, which is for the current flight, nor for the rest of a new booking's price.
   */
  private compareWithStart(committed: Booking) {
    const isChange = changesBookedTrip(this.router.url);
    const start = this.bookings.startOf(committed) ?? committed;
    const news = isChange && newsOf(start, committed);
    if (news) throw failureOf({ code: ApiErrorCode.BookingChanged, message: news });
    this.bookings.beginAnew(isChange ? start : undefined);
  }

  /** There is nothing to pay or to confirm then. The page leads to the trip, as it does after news, but has none to tell. */
  private refuseEmptyChange(held: Booking | null, booking: Booking, committed: Booking | null) {
    const { dollars, points } = amountsDue(booking, committed);
    if (dollars || points || flowOf(this.router.url) !== Flows.ModifyBooking || !isCarTakenBack(held, booking, committed)) return;
    throw failureOf({ code: ApiErrorCode.BookingChanged, message: '' });
  }

  /**
   * When a change gives up a seat, adds the seat types that the airline leaves out of the committed booking. Only the reports of the
   * purchase need them, so no page waits for this.
   */
  private nameSeats(booking: Booking, committed: Booking | null) {
    if (!committed || !getSeatDifferences(booking, committed).removedCount) return;
    this.additional.addSeatInformation(committed).subscribe({ error: (error: unknown) => this.errors.processError(error) });
  }

  /**
   * A traveller who leaves the extras page without saving has still changed the order, and the booking would charge for a car that is gone.
   * A traveller who leaves the guests' page after a failure may have replaced the driver.
   */
  private withItsCars(booking: Booking | null): Observable<Booking | null> {
    const isBehind = () => this.orders.isOrderAhead || (!!booking && this.paidCar.isRemoved(booking));
    return this.orders.catchUpDriver().pipe(switchMap(() => (isBehind() ? this.syncCars(booking) : of(booking))));
  }

  private syncCars(booking: Booking | null): Observable<Booking | null> {
    return this.orders.lacksDriver().pipe(
      switchMap((lacksDriver) => (lacksDriver ? this.leadToExtras() : this.cancelRemoved(booking))),
      switchMap(() => this.orders.syncTravelCommerceOrder()),
      switchMap(() => this.trip.read()),
    );
  }

  /** The traveller was told that the checkout cancels the car, and must not go on paying for it. */
  private cancelRemoved(booking: Booking | null): Observable<unknown> {
    const isRemoved = !!booking && this.paidCar.isRemoved(booking);
    return isRemoved ? this.paidCar.cancelExistingCarRental(booking).pipe(throwIfEmpty()) : of(null);
  }

  /** The extras page asks who drives. Nobody should pay for a car that the rental company won't hand over. */
  private leadToExtras(): Observable<never> {
    const flow = flowOf(this.router.url);
    const { path, queryParams } = quickEditAddress('extras', flow);
    const queryParamsHandling = flow === Flows.AdjustJourney ? 'replace' : 'merge';
    return from(this.router.navigate([path], { queryParams, queryParamsHandling })).pipe(
      switchMap((hasLeft) => (hasLeft ? NEVER : throwError(() => failureOf({ message: 'The rental car has no driver.' })))),
    );
  }

  /** Keeps an answer that comes too late for the page to wait for, because the insurer's price depends on it. */
  private readOrder(ended$: Observable<unknown>): Observable<unknown> {
    const read = new AsyncSubject<unknown>();
    // Reading may also tidy up the order, which nobody should do while it is being paid for.
    const isPaying$ = this.store.commitUnderWay.pipe(skip(1), filter(Boolean));
    this.readsOrder.set(true);
    this.orders
      .fetchOrderRace()
      .pipe(
        take(1),
        takeUntil(merge(ended$, isPaying$)),
        catchError((error: unknown) => {
          console.error('Failed to fetch order:', error);
          return of(null);
        }),
        defaultIfEmpty(null),
        finalize(() => this.readsOrder.set(false)),
      )
      .subscribe(read);
    return read.pipe(timeout({ first: PATIENCE_MILLIS, with: () => of(null) }));
  }

  /** Needed only if journeys were removed or replaced. Without it, the prices come from comparing the two bookings. */
  private readSummary({ recordLocator, journeys }: Booking, committed: Booking | null): Observable<PaymentSummary | null> {
    const isKept = ({ journeyKey }: Journey) => journeys.some((journey) => journey.journeyKey === journeyKey);
    if (!recordLocator || !committed || committed.journeys.every(isKept)) return of(null);
    return this.summaries.fetchPaymentSummary(recordLocator).pipe(
      timeout(PATIENCE_MILLIS),
      catchError((error: unknown) => {
        this.errors.processError(error);
        return of(null);
      }),
    );
  }

  /** Asks the airline what it gives back. Null if that is nothing. */
  readRefunds(booking: Booking, committed: Booking | null): Observable<RefundSummary | null> {
    const { balanceDue = 0, pointsBalanceDue } = booking.breakdown ?? {};
    if (balanceDue >= 0 && (pointsBalanceDue ?? 0) >= 0) return of(null);
    // For a while after a payment, the committed booking may lack it, or the one that the change began with.
    const payments = [committed, this.bookings.startOf(booking)].flatMap((each) => each?.payments ?? []);
    // The payments of a refused commit stay in the session, but were never charged, so nothing of them comes back.
    const uncharged = unchargedPayments(booking, committed && { ...committed, payments }).filter(
      ({ code }) => code !== PaymentCode.FarePoints,
    );
    if (balanceDue < 0 && sumOfPayments(uncharged) > 0) return of(null);
    return this.balance.previewRefunds().pipe(
      retry(1),
      map(({ data }) => {
        const { customerCredits, refunds } = data?.previewRefunds ?? {};
        return summarizeRefundsAndCredits(customerCredits ?? [], refunds ?? [], booking, ownNumbers(this.store));
      }),
    );
  }
}
