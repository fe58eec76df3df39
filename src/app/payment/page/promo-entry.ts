import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, EMPTY, filter, finalize, of, Subject, tap } from 'rxjs';
import { errorCodeOf, failureOf } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { commitFailureOf } from '../../core/booking/commit-failure';
import { NewTrip } from '../../core/booking/new-trip';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import { subtractAmounts } from '../../core/model/money/amounts';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { PaymentService } from '../purchase/payment-service';
import { isPointsBooking } from '../purchase/reward-limits';
import type { TotalChange } from './changed-total';

const NO_USE = 'NO_USE';
const OWN_REASONS: Partial<Record<string, string>> = {
  [NO_USE]: 'This promo code saves nothing on flights booked with TavroPoints.',
  [ApiErrorCode.IdentityTokenRefused]: 'Please log in to use this promo code, and then apply it again.',
};

/** A code that the airline hasn't answered yet. It may need a login first, whose page replaces the app in a browser. */
interface UnansweredCode {
  code: string;
  recordLocator: string | null;
}

const UNANSWERED_KEY = 'codeBeforeLogin';

/** Takes a promo code on a payment page. The discount shows at once, but the code is only used up when the trip is paid for. */
@Injectable({ providedIn: 'root' })
export class PromoEntry {
  private readonly promo = inject(PromoCodeService);
  private readonly bookings = inject(BookingDataService);
  private readonly payment = inject(PaymentService);
  private readonly store = inject(StoreService);

  readonly isFetching = signal(false);
  /** What is in the field, which is drawn anew when the window's width changes. */
  readonly typed = signal('');
  /** The error message for the last code. */
  readonly errorMessage = signal<string | null>(null);
  /** The last code that was refused or needs a login. Its message closes as soon as the traveller is back at the field. */
  private readonly refusedCode = signal('');
  /** The record locator of the trip for which the code was typed. Null for a new trip. */
  private typedFor: string | null = null;
  /** The code for which the traveller had to log in before this visit. */
  private codeBeforeLogin = '';
  private readonly lastChange = signal<TotalChange | null>(null);
  private readonly appliedCode = toSignal(this.promo.userAppliedPromoCode$);
  /** What the applied code has done. Null until the traveller applies one on this visit, and once the airline refuses it. */
  readonly changedTotal = computed(() => (this.lastChange()?.code === this.appliedCode() ? this.lastChange() : null));

  private readonly typedCode = computed(() => this.typed().trim().toUpperCase());
  /** The code in the field, if it isn't applied and the traveller hasn't read why. Otherwise empty. */
  readonly unappliedCode = computed(() => {
    const code = this.typedCode();
    if ([this.appliedCode(), this.refusedCode()].includes(code)) return '';
    return this.payment.showPromoCodeForm() && this.payment.paymentRequired() ? code : '';
  });

  private readonly fieldWanted = new Subject<void>();
  /** Emits when the traveller has to go back to the field. */
  readonly fieldWanted$ = this.fieldWanted.asObservable();

  constructor() {
    inject(NewTrip).ended$.subscribe(() => this.typed.set(''));
    // The code may only have needed a login.
    this.store.authenticated$.pipe(filter(Boolean)).subscribe(() => this.refusedCode.set(''));
  }

  leadToField() {
    this.fieldWanted.next();
  }

  submitPromo(typed: string): void {
    const code = typed.trim();
    if (this.isFetching()) return;
    const before = this.promo.getUserAppliedPromoCode();
    // The gateway can replace a code, but not take it off a booking.
    if (!code && before)
      return this.errorMessage.set(`${before} can’t be removed, and still applies. You can replace it with another code.`);
    if (!code || code.toUpperCase() === before) return;
    this.apply(code).subscribe();
  }

  /** Clears a code that was refused or typed for another trip, and brings back the one for which the traveller had to log in. */
  begin() {
    const unanswered = readSession<UnansweredCode>(UNANSWERED_KEY);
    removeSession(UNANSWERED_KEY);
    const trip = this.recordLocator();
    const isWanted = unanswered?.recordLocator === trip && this.payment.showPromoCodeForm();
    this.codeBeforeLogin = isWanted ? unanswered.code : '';
    const isOver = this.typedFor !== trip || this.typedCode() === this.refusedCode();
    if (isWanted || isOver) this.typed.set(this.codeBeforeLogin);
    this.typedFor = trip;
    this.errorMessage.set(null);
    this.refusedCode.set('');
    this.lastChange.set(null);
  }

  /**
   * Applies the saved code again, because other flights or a new session don't have its discount. A refused code is forgotten, and the
   * traveller is told. Continues with a code for which the traveller had to log in. Emits once, and never fails.
   */
  reapply(): Observable<unknown> {
    const begun = this.codeBeforeLogin;
    if (begun && this.store.authenticatedSubject.value) return this.apply(begun).pipe(defaultIfEmpty(null));
    if (begun) this.tellOfFailure(begun, failureOf({ code: ApiErrorCode.IdentityTokenRefused }));
    const code = this.promo.codeToRedeem(this.payment.committedBooking());
    if (!code) return of(null);
    return this.tryOut(code).pipe(
      catchError((failure: unknown) => {
        // Without an answer, the code stays, because the booking may have the discount.
        if (commitFailureOf(failure) === 'refused') {
          this.promo.setUserAppliedPromoCode('');
          this.refusedCode.set(code);
          this.errorMessage.set(`${code} no longer applies. ${this.reasonOf(failure).replace(/^(Oops!|Hmm\.) /, '')}`);
        }
        return this.readBooking();
      }),
      defaultIfEmpty(null),
    );
  }

  private apply(code: string): Observable<unknown> {
    return defer(() => {
      const [before, total] = [this.promo.getUserAppliedPromoCode(), this.payment.totalAmount()];
      this.errorMessage.set(null);
      this.lastChange.set(null);
      this.isFetching.set(true);
      writeSession(UNANSWERED_KEY, { code, recordLocator: this.recordLocator() } satisfies UnansweredCode);
      return this.tryOut(code).pipe(
        tap(() => {
          removeSession(UNANSWERED_KEY);
          const difference = subtractAmounts(this.payment.totalAmount(), total);
          this.lastChange.set({ code: code.toUpperCase(), former: before, difference });
          this.typed.set('');
        }),
        catchError((error: unknown) => {
          this.tellOfFailure(code, error);
          if (errorCodeOf(error) === ApiErrorCode.IdentityTokenRefused) return EMPTY;
          removeSession(UNANSWERED_KEY);
          return this.putBack(before);
        }),
      );
    }).pipe(finalize(() => this.isFetching.set(false)));
  }

  private recordLocator() {
    return this.payment.booking()?.recordLocator ?? null;
  }

  /** Fails if the code saves nothing on a fare in points, because paying would use it up all the same. */
  private tryOut(code: string): Observable<unknown> {
    return this.promo.addPromoToBooking(code, true).pipe(
      tap(() => {
        const booking = this.payment.booking();
        if (!booking || !isPointsBooking(booking) || this.promo.discountData()) return;
        this.promo.setUserAppliedPromoCode('');
        throw failureOf({ code: NO_USE });
      }),
    );
  }

  private tellOfFailure(code: string, failure: unknown) {
    this.errorMessage.set(this.reasonOf(failure));
    const needsLogin = errorCodeOf(failure) === ApiErrorCode.IdentityTokenRefused;
    // After any other failure, the code may still apply.
    if (needsLogin || commitFailureOf(failure) === 'refused') this.refusedCode.set(code.toUpperCase());
  }

  private reasonOf(failure: unknown) {
    return OWN_REASONS[errorCodeOf(failure)] ?? this.promo.retrievePromoCodeErrorMessage(failure);
  }

  /** The refused code may have removed the previous one from the booking. */
  private putBack(code: string): Observable<unknown> {
    if (!code) return this.readBooking();
    return this.promo
      .addPromoToBooking(code, true)
      .pipe(catchError(() => this.readBooking().pipe(tap(() => this.promo.setUserAppliedPromoCode('')))));
  }

  private readBooking(): Observable<unknown> {
    return defer(() => this.bookings.getBookingFromState()).pipe(catchError(() => EMPTY));
  }
}
