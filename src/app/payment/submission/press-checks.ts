import { effect, inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, finalize, map, of, switchMap, take, tap } from 'rxjs';
import { OpenOffers } from '../../core/booking/self-service/open-offers';
import { StoreService } from '../../core/state/store-service';
import { InternationalConsentService } from '../consent/international-consent-service';
import { PromoEntry } from '../page/promo-entry';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import { PREMIUM_CHANGED, roomUncheckedWords, unappliedCodeWords } from './failure-words';
import { HotelPriceCheck } from './hotel-price-check';
import { OutcomeNotice } from './outcome-notice';
import type { PaymentHandler } from './payment-handler';
import type { Press } from './payments-of-press';

/** Checks what must be true before a press on Pay takes money. */
@Injectable({ providedIn: 'root' })
export class PressChecks {
  private readonly payments = inject(PaymentService);
  private readonly hotelPrice = inject(HotelPriceCheck);
  private readonly consent = inject(InternationalConsentService);
  private readonly notice = inject(OutcomeNotice);
  private readonly offers = inject(OpenOffers);
  private readonly promo = inject(PromoEntry);
  private readonly store = inject(StoreService);
  /** The promo code that the notice names. */
  private namedCode = '';

  constructor() {
    effect(() => {
      const [code, isApplying] = [this.promo.unappliedCode(), this.promo.isFetching()];
      if (!this.namedCode || (code === this.namedCode && !isApplying)) return;
      // The traveller applies the code, or has changed or cleared it.
      this.notice.dismissRefusal();
      this.namedCode = '';
    });
  }

  /** Checks the form and the consent together, so that the traveller sees everything that they lack at once. */
  isMissing(handler: PaymentHandler) {
    const isConsentMissing = this.consent.isMissing();
    if (isConsentMissing) this.consent.attemptedToContinueWithoutConsent.set(true);
    // The form may open a dialog for what is missing, which the notice about the promo code would cover.
    return handler.showMissing() || isConsentMissing || this.isCodeForgotten();
  }

  private isCodeForgotten() {
    this.namedCode = this.promo.unappliedCode();
    if (!this.namedCode) return false;
    this.notice.tellOfStop(unappliedCodeWords(this.namedCode, !!this.store.authenticatedSubject.value));
    this.promo.leadToField();
    return true;
  }

  /** Lets the traveller authorise the payment. Emits only if everything still costs what the page shows. */
  pass(handler: PaymentHandler): Observable<{ means: PaymentMeans; said: Press['said'] }> {
    const [rewards, premium] = [this.rewardsApplied(), this.premiumShown()];
    let isUnused = false;
    return this.checkAmounts().pipe(
      // Without a hotel this still runs within the press, the only moment at which a wallet can open its sheet.
      switchMap(() => {
        const said = this.payments.due();
        return handler.authorise().pipe(map((means) => ({ means, said })));
      }),
      take(1),
      tap(() => (isUnused = true)),
      // Only after `authorise`, because browsers open a wallet's sheet only in direct response to a press.
      switchMap((authorised) => this.confirmNoOffer().pipe(map(() => authorised))),
      switchMap((authorised) => this.consent.submitConsent().pipe(map(() => authorised))),
      filter(() => {
        // The card would have to pay more than the page showed at the press.
        if (this.rewardsApplied() !== rewards) throw new Error('The applied points or credits have changed.');
        return this.confirmPremium(premium);
      }),
      tap(() => (isUnused = false)),
      finalize(() => isUnused && handler.finish?.()),
    );
  }

  /** Emits if the hotel still costs, and the airline still gives back, what the page shows. */
  private checkAmounts(): Observable<true> {
    return this.hotelPrice.check().pipe(
      catchError((failure: unknown) => {
        this.notice.tellOfStop(roomUncheckedWords(this.payments.hotel()?.propertyName), failure);
        return EMPTY;
      }),
      filter(Boolean),
      switchMap(() => this.payments.confirmRefunds()),
      filter(Boolean),
    );
  }

  /** Nobody should pay to cancel a flight for which the airline has offered something while the traveller was on the page. */
  private confirmNoOffer(): Observable<true> {
    return defer(() => {
      const [before, booking] = [this.payments.originalBooking(), this.payments.booking()];
      const isCancellation = !!before && !!booking && booking.journeys.length < before.journeys.length;
      return isCancellation ? this.offers.confirmNone(before).pipe(filter(Boolean)) : of<true>(true);
    });
  }

  private rewardsApplied() {
    return `${this.payments.appliedPoints()} ${this.payments.appliedFlightCredits()}`;
  }

  /** What the page shows as due for trip protection. */
  private premiumShown() {
    return this.payments.isPurchasingInsurance() ? this.payments.insurancePrice() : 0;
  }

  /** The insurer's price follows the address and the points with a delay, so it may only arrive while the hotel room is being checked. */
  private confirmPremium(shown: number) {
    const isAsShown = this.premiumShown() === shown;
    if (!isAsShown) this.notice.tellOfStop(PREMIUM_CHANGED);
    return isAsShown;
  }
}
