import { inject, Injectable } from '@angular/core';
import { switchMap, tap } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { errorCodeOf, failureOf } from '../api/failure';
import { VexaServiceName } from '../api/vexa-service-name';
import { ApiErrorCode } from '../model/api-errors';
import type { Booking } from '../model/booking/booking';
import { AccertifyService } from './accertify-service';
import { ADD_REFUNDS, PREVIEW_REFUNDS } from './booking-documents';
import { BookingGateway, BY_SESSION_ON_GRAPH_PATH } from './booking-gateway';
import type { BookingOutcome } from './changed-booking';
import { OwnName } from './own-name';
import type { PaymentInput } from './payment-documents';
import { ADD_PAYMENTS } from './payment-documents';

/** Money or points to return, either to the original payment method or as a credit for later flights. */
export interface Refund {
  amount: number;
  currencyCode: string;
  loyaltyNumber?: string | null;
  parentPaymentKey?: string | null;
}

export interface RefundPreview {
  refunds?: (Refund & { paymentMethodCode: string; paymentFields?: Record<string, unknown> | null })[] | null;
  customerCredits?: (Refund & { customerNumber?: string | null })[] | null;
}

/** A balance of up to 50 cents counts as settled. */
export const isWorthPaying = (balanceDue = 0) => balanceDue > 0.5;

/** A booking has two balances, one in dollars and one in points. Neither can make up for the other. */
export const owesMoneyOrPoints = (breakdown: Booking['breakdown']) =>
  isWorthPaying(breakdown?.balanceDue) || (breakdown?.pointsBalanceDue ?? 0) > 0;

/** Settles the difference between what the session's booking costs and what has been paid. The traveller isn't charged until the commit. */
@Injectable({ providedIn: 'root' })
export class BookingBalanceService {
  private readonly gateway = inject(BookingGateway);
  private readonly accertify = inject(AccertifyService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly ownName = inject(OwnName);

  /** Fails unless the returned booking has its balance settled. Payments alone don't prove it, since they may be earlier ones. */
  addPayments(payments: readonly PaymentInput[], redisKey?: string) {
    const deviceTid = this.accertify.accertifyId();
    const input = { payments, ...(deviceTid && { deviceTid }), ...(redisKey && { redisKey }) };
    return this.ownName.isUsable().pipe(
      switchMap((isUsable) =>
        this.gateway.mutate<{ addPayments?: BookingOutcome | null }>(
          ADD_PAYMENTS,
          input,
          isUsable ? { graphPath: true } : BY_SESSION_ON_GRAPH_PATH,
          VexaServiceName.PCIPaymentService,
        ),
      ),
      tap(({ data }) => {
        const { booking, errorCode, errorMessage } = data?.addPayments ?? {};
        const { payments: paid, breakdown } = booking?.fullBooking ?? {};
        if (!errorCode && paid?.length && !owesMoneyOrPoints(breakdown)) return;
        throw failureOf({
          code: errorCode || ApiErrorCode.PaymentFailed,
          message: errorMessage || 'AddPayments returned no payments on booking',
        });
      }),
      tap({
        error: (failure) =>
          this.analytics.pushTag({ event: 'tavro_error', error_type: 'payment_failed', error_details: errorCodeOf(failure) }),
      }),
    );
  }

  addRefunds() {
    return this.gateway.mutate<{ addRefunds?: BookingOutcome | null }>(ADD_REFUNDS, {}, BY_SESSION_ON_GRAPH_PATH);
  }

  /** The refunds that `addRefunds` would make. */
  previewRefunds() {
    return this.gateway.query<{ previewRefunds?: RefundPreview | null }>(PREVIEW_REFUNDS);
  }
}
