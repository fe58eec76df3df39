import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, shareReplay, Subject, takeUntil, tap } from 'rxjs';
import { BookingDataService } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { flowOf } from '../../core/navigation/flow';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import type { RefundSummary } from '../changes/refund-summary';
import type { PassFacts } from './first-pass';
import { FirstPass } from './first-pass';

/** The options that a page opens with. */
export interface PassOptions {
  /** Wifi on board is bought on its own. */
  checkWifi: boolean;
  /** Shows everything that is still owed, whatever it is for. */
  showExistingCharges: boolean;
  /** Compares every journey with the one before, changed or not. */
  showFareDiff: boolean;
}

const REFUNDS_CHANGED = 'What you get back has changed. Please check it before you continue.';
const REFUNDS_UNKNOWN = "We couldn't check what you get back. If you continue, it may be a refund or a flight credit.";

/** Ignores the accounts: the same one may have another name once the member's data has arrived. */
const isSame = (one: RefundSummary | null, other: RefundSummary) =>
  (['refundAmount', 'creditAmount', 'pointsRefundAmount'] as const).every((kind) => one?.[kind] === other[kind]);

/** Begins and ends what the payment pages share: the facts about one trip, for as long as it is being paid for. */
@Injectable({ providedIn: 'root' })
export class PaymentPass {
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly firstPass = inject(FirstPass);
  private readonly bookings = inject(BookingDataService);
  private readonly timer = inject(PaymentTimerService);
  private readonly refundsMessage = failureMessage();

  private readonly factsCell = signal<PassFacts | null>(null);
  /** Null until they are read. They stay when the page closes, because it may still be visible. */
  readonly facts = this.factsCell.asReadonly();
  private readonly optionsCell = signal<PassOptions & { flow: Flows; comparesNothing: boolean }>({
    checkWifi: false,
    showExistingCharges: false,
    showFareDiff: false,
    flow: Flows.NewBooking,
    comparesNothing: false,
  });
  readonly options = this.optionsCell.asReadonly();

  /** The chosen card, points and credits no longer count. */
  readonly cleared$ = new Subject<void>();
  readonly began$ = new Subject<void>();

  private ready$?: Observable<true>;
  /** The visit of the page that opened last. */
  private visit$?: Observable<true>;
  private readonly ended$ = new Subject<void>();

  constructor() {
    const { store } = this;
    store.bookingReset$.subscribe(() => {
      this.forget();
      store.bookingCommittedSubject.next(false);
    });
    store.booking$.subscribe((booking) => {
      if (this.isOtherTrip(booking)) this.forget();
    });
  }

  /** Pages that open side by side for one trip share what is read. After a failure, the next call reads again. */
  initialize(options: PassOptions): Observable<true> {
    if (!this.ready$ || this.isPaidFor || !this.isAskedFor(options)) this.ready$ = this.begin(options);
    const { ready$ } = this;
    // Each page gets an object of its own, which identifies it when it closes.
    this.visit$ = defer(() => ready$.pipe(tap(() => this.timer.initializeTimer())));
    return this.visit$;
  }

  destroy(visit$: Observable<true> | undefined) {
    if (!visit$ || visit$ !== this.visit$) return;
    this.end();
    this.timer.destroy();
  }

  /**
   * The airline has made the booking or its change, but charged only a part of the price. What is still due is compared with it. Whatever
   * the change gives back has been given back by now.
   */
  takeOver(halfPaid: Booking) {
    this.bookings.beginAnew(halfPaid);
    this.factsCell.update((facts) => facts && { ...facts, halfPaid, refunds: null });
  }

  /**
   * Asks once more what the airline gives back, because that also depends on the time: a full refund ends a day after the purchase. Emits
   * whether the page has shown this. If it hasn't, it now does, and the traveller is told. Without an answer, the page no longer promises
   * anything, and the next press may go on. Ends without a value if the traveller leaves. `committed` is the booking as the airline has it.
   */
  confirmRefunds(committed: Booking | null): Observable<boolean> {
    return defer(() => {
      this.refundsMessage.close();
      const { booking } = this.store.snapshot();
      return booking ? this.firstPass.readRefunds(booking, committed) : of(null);
    }).pipe(
      map((refunds) => {
        // After a refused commit, the session already contains the refunds, and the airline lists no others.
        if (!refunds?.refundsAndCredits.length || isSame(this.facts()?.refunds ?? null, refunds)) return true;
        this.correctRefunds(refunds, REFUNDS_CHANGED);
        return false;
      }),
      catchError(() => {
        const isPromised = !!this.facts()?.refunds?.refundsAndCredits.length;
        if (isPromised) this.correctRefunds(null, REFUNDS_UNKNOWN);
        return of(!isPromised);
      }),
      takeUntil(this.ended$),
    );
  }

  private correctRefunds(refunds: RefundSummary | null, words: string) {
    this.factsCell.update((facts) => facts && { ...facts, refunds });
    this.refundsMessage.tell(words);
  }

  private begin(options: PassOptions): Observable<true> {
    this.end();
    this.factsCell.set(null);
    const { url } = this.router;
    // After a reload, a purchase that was only partly charged already has a record locator, but it is no change.
    const comparesNothing = options.showExistingCharges || url.startsWith(MobileBookingRoutes.Payment);
    this.optionsCell.set({ ...options, flow: flowOf(url), comparesNothing });
    this.timer.setFareSoldOut(false);
    this.store.selectedPaymentMethod.next(null);
    this.store.bookingCommittedSubject.next(false);
    return this.firstPass.run(this.ended$).pipe(
      tap({
        next: (facts) => {
          this.factsCell.set(facts);
          this.began$.next();
        },
        error: () => (this.ready$ = undefined),
      }),
      map((): true => true),
      takeUntil(this.ended$),
      shareReplay(1),
    );
  }

  private end() {
    this.ended$.next();
    this.ready$ = undefined;
    this.cleared$.next();
  }

  private forget() {
    this.end();
    this.factsCell.set(null);
  }

  /** The next page starts another payment, even if it is for the same trip. */
  private get isPaidFor() {
    return this.store.bookingCommittedSubject.value && !this.store.commitUnderWay.value;
  }

  private isAskedFor(options: PassOptions) {
    const before = this.options();
    return (Object.keys(options) as (keyof PassOptions)[]).every((name) => options[name] === before[name]);
  }

  /** A new booking gets its record locator from the commit, so that alone doesn't make it another trip. */
  private isOtherTrip({ recordLocator }: Booking) {
    const before = this.facts()?.recordLocator;
    if (before === undefined || before === (recordLocator ?? '')) return false;
    return !!before || !(this.store.commitUnderWay.value || this.store.bookingCommittedSubject.value);
  }
}
