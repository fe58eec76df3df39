import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, EMPTY, finalize, of, tap } from 'rxjs';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { PromoCodeService } from '../../core/booking/promo-code-service';

/** Takes a promotion's code on a payment page. What it takes off shows at once; it is used up only when the trip is paid. */
@Injectable({ providedIn: 'root' })
export class PromoEntry {
  private readonly promo = inject(PromoCodeService);
  private readonly bookings = inject(BookingDataService);

  readonly isFetching = signal(false);
  /** What was wrong with the last code, in words. */
  readonly errorMessage = signal<string | null>(null);

  submitPromo(typed: string): void {
    const code = typed.trim();
    if (!code || this.isFetching()) return;
    const before = this.promo.getUserAppliedPromoCode();
    if (code.toUpperCase() === before) return;
    this.errorMessage.set(null);
    this.isFetching.set(true);
    this.promo
      .addPromoToBooking(code, true)
      .pipe(
        catchError((error: unknown) => {
          this.errorMessage.set(this.promo.retrievePromoCodeErrorMessage(error));
          return this.putBack(before);
        }),
        finalize(() => this.isFetching.set(false)),
      )
      .subscribe();
  }

  /**
   * The session may have lost the code that the device has kept. One that doesn't count any more is forgotten. Delivers
   * once, and doesn't fail.
   */
  reapply(): Observable<unknown> {
    this.errorMessage.set(null);
    const code = this.promo.getUserAppliedPromoCode();
    if (!code) return of(null);
    return this.promo.addPromoToBooking(code, true).pipe(
      catchError(() => of(this.promo.setUserAppliedPromoCode(''))),
      defaultIfEmpty(null),
    );
  }

  /** The refused code may have taken the former one off the booking. */
  private putBack(code: string): Observable<unknown> {
    const read = defer(() => this.bookings.getBookingFromState()).pipe(catchError(() => EMPTY));
    if (!code) return read;
    return this.promo.addPromoToBooking(code, true).pipe(catchError(() => read.pipe(tap(() => this.promo.setUserAppliedPromoCode('')))));
  }
}
