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

const NEW_TOTAL = 'Your total has changed. Please check it and choose your plan again.';

/** Pays with the card that the pay-monthly provider issues for this purchase. */
@Injectable({ providedIn: 'root' })
export class PayMonthlyHandler implements Omit<PaymentHandler, 'showMissing'> {
  private readonly uplift = inject(UpliftService);
  private readonly payment = inject(PaymentService);
  private readonly notice = inject(OutcomeNotice);

  authorise(): Observable<PaymentMeans> {
    // The hotel may have become more expensive or sold out since the press.
    if (!this.coversTotal()) return this.askForNewPlan();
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
        // The price of trip protection depends on the card's address.
        if (!this.coversTotal()) return this.askForNewPlan();
        return of<PaymentMeans>({ by: 'card', info: upliftCardInfo(card), save: false });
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

  /** The provider's card is only valid for the amount of the plan. */
  private coversTotal() {
    return Math.round(this.payment.totalDue() * 100) === this.uplift.orderAmount();
  }

  private askForNewPlan(): Observable<never> {
    this.notice.stick(NEW_TOTAL, NotificationType.Warning);
    return EMPTY;
  }
}
