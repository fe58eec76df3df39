import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, EMPTY, ignoreElements } from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import type { PaymentMeans } from '../purchase/payment-means';

/** Buys the extras that were chosen with a new flight once the flight is paid for: trip protection first, then the hotel room. */
@Injectable({ providedIn: 'root' })
export class AfterCommit {
  private readonly insurance = inject(TcInsuranceService);
  private readonly hotels = inject(ExpediaService);
  private readonly errors = inject(ErrorService);

  get isWanted() {
    return (this.insurance.isPurchasingInsurance && !!this.insurance.totalPremium()) || this.hotels.hasSelectedHotel();
  }

  /**
   * Completes when both have answered. A failure here must not make the flight look unpaid, so each service reports its own.
   */
  buy(means: PaymentMeans, recordLocator: string): Observable<never> {
    if (means.by !== 'card') return EMPTY;
    const each = (purchase: () => Observable<unknown>) =>
      defer(purchase).pipe(
        ignoreElements(),
        catchError((error: unknown) => {
          this.errors.processError(error);
          return EMPTY;
        }),
      );
    return concat(
      each(() => this.insurance.purchase(means.info, recordLocator)),
      each(() => (this.hotels.hasSelectedHotel() ? this.hotels.bookHotel(means.info, recordLocator) : EMPTY)),
    );
  }
}
