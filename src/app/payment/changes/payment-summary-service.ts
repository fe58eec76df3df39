import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, switchMap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { failureOf } from '../../core/api/failure';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import type { PaymentSummary } from './payment-summary';

interface Answer {
  data?: PaymentSummary | null;
  errorCode?: string | null;
  errorMessage?: string | null;
}

/** Asks the airline for the price of the changes in the session. */
@Injectable({ providedIn: 'root' })
export class PaymentSummaryService {
  private readonly api = inject(VexaApiService);
  private readonly session = inject(BookingInitService);

  fetchPaymentSummary(recordLocator: string): Observable<PaymentSummary> {
    return this.session.waitForToken().pipe(
      switchMap((token) =>
        this.api.getRequest<Answer>(`payment-summaries/${encodeURIComponent(recordLocator)}`, VexaServiceName.BookingService, {
          headers: { 'X-Navitaire-Token': token, 'Cache-Control': 'no-cache, no-store' },
        }),
      ),
      map(({ data, errorCode, errorMessage }) => {
        if (errorCode || !data) throw failureOf({ code: errorCode ?? undefined, message: errorMessage ?? 'There is no payment summary.' });
        return data;
      }),
    );
  }
}
