import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, EMPTY, filter, map, merge, of, switchMap, take, timeout } from 'rxjs';
import { NotificationType } from '../../platform/notifications/notification-service';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import { OutcomeNotice } from '../submission/outcome-notice';
import type { Outcome, PaymentHandler } from '../submission/payment-handler';
import { upliftCardInfo } from './uplift-card-info';
import { UpliftOfferState } from './uplift-provider';
import { UpliftService } from './uplift-service';

/** The provider answers at once, or not at all. */
const CARD_LIMIT_MILLIS = 30_000;

const UNAVAILABLE = [UpliftOfferState.OFFER_UNAVAILABLE, UpliftOfferState.SERVICE_UNAVAILABLE];

const NEW_TOTAL = 'Your total has changed with your billing address. Please check it and choose your plan again.';

/** Pays with the card that the pay-monthly provider issues for this purchase. */
@Injectable({ providedIn: 'root' })
export class PayMonthlyHandler implements Omit<PaymentHandler, 'showMissing'> {
  private readonly uplift = inject(UpliftService);
  private readonly payment = inject(PaymentService);
  private readonly notice = inject(OutcomeNotice);

  authorise(): Observable<PaymentMeans> {
    const total = this.payment.totalDue();
    const refusal$ = defer(() => this.uplift.currentStatusStream$).pipe(
      filter((status) => UNAVAILABLE.includes(status)),
      map(() => {
        throw new Error('Pay monthly is not available.');
      }),
    );
    const ask$ = defer(() => {
      this.uplift.getToken();
      return EMPTY;
    });
    return merge(this.uplift.upliftToken$, refusal$, ask$).pipe(
      take(1),
      timeout(CARD_LIMIT_MILLIS),
      switchMap((card) => {
        // The card is only valid for one amount.
        if (this.payment.totalDue() === total) return of<PaymentMeans>({ by: 'card', info: upliftCardInfo(card), save: false });
        this.notice.stick(NEW_TOTAL, NotificationType.Warning);
        return EMPTY;
      }),
    );
  }

  finish(outcome?: Outcome) {
    if (outcome?.is === 'booked') return this.uplift.confirm(outcome.recordLocator);
    // The trip may have been booked after all.
    if (outcome?.is === 'unknown') return;
    if (outcome) this.uplift.reportError(outcome.words ?? outcome.code, 'booking');
    this.uplift.refresh();
  }
}
