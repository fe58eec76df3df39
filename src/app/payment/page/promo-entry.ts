import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, EMPTY, finalize, of, tap } from 'rxjs';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { subtractAmounts } from '../../core/model/money/amounts';
import { PaymentService } from '../purchase/payment-service';
import type { TotalChange } from './changed-total';

/** Takes a promo code on a payment page. The discount shows at once, but the code is only used up when the trip is paid for. */
@Injectable({ providedIn: 'root' })
export class PromoEntry {
  private readonly promo = inject(PromoCodeService);
  private readonly bookings = inject(BookingDataService);
  private readonly payment = inject(PaymentService);

  readonly isFetching = signal(false);
  /** The error message for the last code. */
  readonly errorMessage = signal<string | null>(null);
  private readonly lastChange = signal<TotalChange | null>(null);
  private readonly appliedCode = toSignal(this.promo.userAppliedPromoCode$);
  /** What the applied code has done. Null until the traveller applies one on this visit, and once the airline refuses it. */
  readonly changedTotal = computed(() => (this.lastChange()?.code === this.appliedCode() ? this.lastChange() : null));

  submitPromo(typed: string): void {
    const code = typed.trim();
    if (this.isFetching()) return;
    const before = this.promo.getUserAppliedPromoCode();
    // The gateway can replace a code, but not take it off a booking.
    if (!code && before)
      return this.errorMessage.set(`${before} can’t be removed, and still applies. You can replace it with another code.`);
    if (!code || code.toUpperCase() === before) return;
    this.errorMessage.set(null);
    this.lastChange.set(null);
    this.isFetching.set(true);
    const total = this.payment.totalAmount();
    this.promo
      .addPromoToBooking(code, true)
      .pipe(
        tap(() => {
          const difference = subtractAmounts(this.payment.totalAmount(), total);
          this.lastChange.set({ code: code.toUpperCase(), former: before, difference });
        }),
        catchError((error: unknown) => {
          this.errorMessage.set(this.promo.retrievePromoCodeErrorMessage(error));
          return this.putBack(before);
        }),
        finalize(() => this.isFetching.set(false)),
      )
      .subscribe();
  }

  /**
   * Applies the saved code again, because the session may have lost it. A code that is no longer valid is forgotten. Emits once, and never
   * fails.
   */
  reapply(): Observable<unknown> {
    this.errorMessage.set(null);
    this.lastChange.set(null);
    const code = this.promo.getUserAppliedPromoCode();
    if (!code) return of(null);
    return this.promo.addPromoToBooking(code, true).pipe(
      catchError(() => of(this.promo.setUserAppliedPromoCode(''))),
      defaultIfEmpty(null),
    );
  }

  /** The refused code may have removed the previous one from the booking. */
  private putBack(code: string): Observable<unknown> {
    const read = defer(() => this.bookings.getBookingFromState()).pipe(catchError(() => EMPTY));
    if (!code) return read;
    return this.promo.addPromoToBooking(code, true).pipe(catchError(() => read.pipe(tap(() => this.promo.setUserAppliedPromoCode('')))));
  }
}
