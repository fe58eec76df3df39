/*
 * Takes a member from the card offer to the issuer's application page and follows up on the
 * decision. An answer passes through `initPostInAttributes`, `fetchPostIn` and `initPostInParams`
 * in that order; the first and last also leave their result on the offer they are given. Polling
 * and judging the decision are left to `CardApplicationStatus`. Each change of the shared
 * `CheckoutOffer` is saved on the device, and a logout, an expired token or a booking reset clears
 * the decision, the offer and the saved copy.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  map,
  merge,
  of,
  retry,
  switchMap,
  take,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { AddressService } from '../../core/account/address-service';
import { BARCLAYS_CONFIG } from '../../core/config/config-tokens';
import { CardType } from '../../core/model/forms/card-types';
import { PaymentType } from '../../core/model/payment/payment-type';
import { SessionRecoveryService } from '../../core/session/session-recovery-service';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { StorageService } from '../../platform/storage/storage-service';
import { BarclaysApplyApi } from './barclays-apply-api';
import { CardApplicationStatus } from './card-application-status';
import type { StoredOffer } from './checkout-offer';
import { CheckoutOffer } from './checkout-offer';
import { getUserInfo, memberAddress } from './member-info';
import type {
  Offer,
  OfferSettings,
  OnboardApplicationInput,
  PostbackStatus,
  PostInAttributes,
  PostInParams,
  PostInResult,
  PrescreenOffer,
} from './offer-model';
import { BarclaysStorageKey, PostbackDecision, PrescreenAcceptanceCode, PrescreenDecisionStatus } from './offer-model';
import { placementOf } from './placement';

/**
 * Counts the repeats after the first attempt, so one signing request is sent at most four times.
 */
const RETRIES = 3;
/**
 * Widened to a string, because the decision arrives from the gateway as plain text and not as a
 * member of the enum.
 */
const APPROVED: string = PrescreenDecisionStatus.APPROVED;

/** Offers the airline's credit card at the checkout, and passes applicants on to its issuer. */
@Injectable({ providedIn: 'root' })
export class BarclaysApplyService {
  private readonly api = inject(BarclaysApplyApi);
  private readonly status = inject(CardApplicationStatus);
  private readonly addresses = inject(AddressService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly config = inject(BARCLAYS_CONFIG);
  private readonly session = inject(SessionRecoveryService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);

  readonly checkoutOffer = inject(CheckoutOffer);
  readonly postbackDecision$ = this.status.postbackDecision$;
  readonly postbackError$ = this.status.postbackError$;
  readonly instantCreditFailed$ = this.status.instantCreditFailed$;
  /**
   * True from the subscription to `initPostInAttributes` until `initPostInParams` has built the
   * parameters, `fetchPostIn` has given up, or `resetPostInLoading` is called.
   */
  private readonly postInLoading = new BehaviorSubject(false);
  readonly postInLoading$ = this.postInLoading.asObservable();

  /**
   * `hasChanged$` has no initial value, so no state is emitted until the offer changes after the
   * subscription. It also carries no data, which is why the prescreen decision is read from the
   * offer itself. Changes that don't alter the state, such as a capture mark, are filtered out at
   * the end.
   */
  readonly checkoutPlacementState$ = combineLatest([
    this.store.isCardHolder$,
    this.postbackDecision$,
    this.postbackError$,
    this.checkoutOffer.hasChanged$,
  ]).pipe(
    map(([isCardHolder, decision, error]) =>
      placementOf({ isCardHolder, decision, error, prescreenDecision: this.checkoutOffer.values.prescreenDecision }),
    ),
    distinctUntilChanged(),
  );

  /** The insurer doesn't accept a card that has only just been granted. */
  readonly cannotPurchaseTravelInsuranceWithInstantCredit$ = combineLatest([
    this.postbackDecision$,
    this.store.selectedStoredPayment$,
    this.store.selectedPaymentMethod$,
  ]).pipe(
    map(([decision, card, method]) => {
      // As long as no method has been chosen, the selected stored card counts as the means of
      // payment.
      const paysByCard = !method || method === (PaymentType.CreditCard as string);
      return decision === PostbackDecision.Approved && card?.paymentMethodCode === (CardType.Barclays as string) && paysByCard;
    }),
    distinctUntilChanged(),
  );

  constructor() {
    // Covers changes made elsewhere too, for example when `CardApplicationStatus` drops the
    // prescreen id after a failed application.
    this.checkoutOffer.hasChanged$.subscribe(() => this.keepOffer());
    merge(this.store.tokenExpired$, this.store.bookingReset$, this.store.onLogOut$).subscribe(() => this.resetServiceProperties());
  }

  /** Restores the offer that is saved on the device. */
  initCheckoutOffer(): Observable<CheckoutOffer> {
    // A failed read is treated like an empty storage, so the caller gets the shared offer in
    // either case.
    return this.storage.getItem<StoredOffer>(BarclaysStorageKey.CHECKOUT_OFFER).pipe(
      catchError(() => of(null)),
      map((stored) => {
        // `init` fills fields missing from the record with their start values and announces a
        // change, which saves the offer again through the subscription in the constructor. Without
        // a record the current values are saved directly.
        if (stored) this.checkoutOffer.init(stored);
        else this.keepOffer();
        return this.checkoutOffer;
      }),
    );
  }

  fetchOffer(settings: OfferSettings): Observable<Offer> {
    return this.api.offer(settings);
  }

  /** Asks the issuer whether it would grant the member the card. */
  fetchPrescreen(offerId: string): Observable<PrescreenOffer> {
    return this.readMember().pipe(
      switchMap((member) => this.api.prescreen(offerId, member)),
      tap(({ decisionStatus }) => {
        // An answer without a decision isn't reported. APPROVED is sent as `approved`.
        if (decisionStatus) this.analytics.pushTag({ event: 'barclays_prescreen', event_detail: decisionStatus.toLowerCase() });
      }),
    );
  }

  /**
   * Records the answer on the offer and gathers what the gateway is to sign. It has to run before
   * `initPostInParams`, which reads the attributes stored here. A plain `Offer` is accepted for
   * applications without a prescreen; the decision and the prescreen id are then null.
   */
  initPostInAttributes(answer: PrescreenOffer | Offer, offer: CheckoutOffer): Observable<PostInAttributes> {
    // Deferred so that the loading flag goes up on subscription, not when the observable is merely
    // created.
    return defer(() => {
      this.postInLoading.next(true);
      return this.readMember();
    }).pipe(
      map((securedDetails) => {
        const { decisionStatus = null, prescreenId = null }: PrescreenOffer = answer;
        // An answer without an offer id leaves the current one in place, whereas the decision and
        // the prescreen id are overwritten each time. A COMPLETED answer with an id, for example,
        // stores null as the id, and the attributes below then carry an empty string.
        offer.change({
          ...(answer.offerId && { offerId: answer.offerId }),
          // The id of an earlier offer would spoil the application.
          prescreenId: decisionStatus === APPROVED ? prescreenId : null,
          prescreenDecision: decisionStatus,
        });
        offer.postInAttributes = {
          memberNumber: this.store.snapshot().user?.customerProgramNumber ?? '',
          prescreenId: offer.values.prescreenId ?? '',
          returnUrl: this.config.pciPostBackUrl,
          securedDetails,
          sessionState: 'CHECKOUT',
        };
        return offer.postInAttributes;
      }),
    );
  }

  /** Has the gateway sign the data for the issuer. */
  fetchPostIn(attributes: PostInAttributes): Observable<PostInResult> {
    // The waits double: 1000 * 2 ** 0 gives 1 second after the first failure, then come 2 and 4
    // seconds. After the fourth failure the error reaches the caller. The loading flag is lowered
    // here because `initPostInParams`, which does so otherwise, won't run.
    return this.api.postIn(attributes).pipe(
      retry({ count: RETRIES, delay: (_, attempt) => timer(1000 * 2 ** (attempt - 1)) }),
      catchError((failure: unknown) => {
        this.resetPostInLoading();
        return throwError(() => failure);
      }),
    );
  }

  /**
   * Combines the signed result with the stored attributes into the parameters for the issuer's
   * page. The member number, session state and prescreen id come from the attributes, not from the
   * current offer, so that they match what the gateway was given.
   */
  initPostInParams(result: PostInResult, offer: CheckoutOffer): Observable<PostInParams> {
    return defer(() => {
      const { memberNumber = '', prescreenId = '', sessionState = '' } = offer.postInAttributes ?? {};
      const { referrerIds, appBaseUrl, pciPostBackUrl } = this.config;
      // An empty prescreen id means a full application. If the configuration has no matching
      // referrer, the field is left out altogether.
      const referrerId = prescreenId ? referrerIds?.prescreen : referrerIds?.fullApp;
      // Without a booking or a total the requested amount is '0'. A total of 412.01 stays 412.01
      // after rounding to cents and is then raised to '413'.
      const total = this.store.snapshot().booking?.breakdown?.totalAmount ?? 0;
      offer.postInParams = {
        baseUrl: appBaseUrl,
        offerId: offer.offerId,
        keyId: result.keyId ?? '',
        securedDetails: result.securedDetails ?? '',
        session: result.session ?? '',
        sessionDetails: result.sessionDetails ?? '',
        signKeyId: result.signKeyId ?? '',
        signature: result.signature ?? '',
        memberNumber,
        sessionState,
        prescreenId,
        ...(referrerId && { referrerId }),
        // Rounded to cents first, so that 412.00000000000006 doesn't become 413.
        reqAmt: String(Math.ceil(Math.round(total * 100) / 100)),
        retUrl: pciPostBackUrl,
      };
      this.resetPostInLoading();
      return of(offer.postInParams);
    });
  }

  /** Tells the issuer that the member has seen a prescreened offer, or that they have accepted it. Reports each only once. */
  sendPrescreenCapture(code: PrescreenAcceptanceCode, offer: CheckoutOffer): Observable<{ status?: string | null } | null> {
    // The conditions are checked on subscription, so an observable created earlier still sees a
    // mark that was set in the meantime.
    return defer(() => {
      const { prescreenDecision, prescreenId, isOfferVisible } = offer.values;
      const mark = (isSent: boolean) =>
        code === PrescreenAcceptanceCode.ACCEPT ? { isPrescreenAcceptedCaptureSent: isSent } : { isPrescreenDeclinedCaptureSent: isSent };
      if (prescreenDecision !== APPROVED || !prescreenId || !isOfferVisible || isCaptureSent(code, offer.values)) return of(null);
      // Marked before the request, so that a second call during the request sends nothing. A
      // failure takes the mark back and a later call may try again. The mark is saved with the
      // offer, so it outlasts a reload.
      offer.change(mark(true));
      return this.api.capture(prescreenId, code).pipe(tap({ error: () => offer.change(mark(false)) }));
    });
  }

  /** For applicants on board. */
  fetchEmployeeCommissionId(input: OnboardApplicationInput): Observable<string> {
    return this.api.commissionNumber(input);
  }

  fetchPostbackStatus() {
    return this.status.fetchPostbackStatus();
  }

  handlePostbackResponse(status: PostbackStatus | null) {
    return this.status.handlePostbackResponse(status);
  }

  waitForApplicationComplete() {
    return this.status.waitForApplicationComplete();
  }

  cancelPolling() {
    this.status.cancelPolling();
  }

  /** Keeps the trip while the traveller is on the issuer's page. */
  continueNavSession() {
    return this.session.refreshSession();
  }

  resetPostInLoading() {
    this.postInLoading.next(false);
  }

  /**
   * The removal has to come last: resetting the offer announces a change, which writes the emptied
   * offer to the storage again.
   */
  resetServiceProperties() {
    this.status.forget();
    this.checkoutOffer.reset();
    this.storage.removeItem(BarclaysStorageKey.CHECKOUT_OFFER);
  }

  private keepOffer() {
    this.storage.setItem(BarclaysStorageKey.CHECKOUT_OFFER, this.checkoutOffer.getValuesForLocalStorage());
  }

  /**
   * Takes a single list of addresses; otherwise a later change of the addresses would run the
   * prescreen or the signing again. A user without a profile makes `getUserInfo` throw, which
   * surfaces as an error of this observable.
   */
  private readMember() {
    return this.addresses.addresses$.pipe(
      take(1),
      map((addresses) => getUserInfo(this.store.snapshot().user, memberAddress(addresses))),
    );
  }
}

/** Only seen and accepted offers are reported. */
function isCaptureSent(code: PrescreenAcceptanceCode, { isPrescreenAcceptedCaptureSent, isPrescreenDeclinedCaptureSent }: StoredOffer) {
  if (code === PrescreenAcceptanceCode.ACCEPT) return isPrescreenAcceptedCaptureSent;
  // Other codes, such as APPLY_LATER, yield true: they count as already sent, and the caller
  // therefore skips them.
  return code !== PrescreenAcceptanceCode.DECLINE || isPrescreenDeclinedCaptureSent;
}
