/*
 * Carries an Apple Pay checkout from the button press to the reported outcome. `runCheckout` opens
 * the sheet of the phone or the browser; both answer with an `ApplePayOutcome`, and a success is
 * translated into payment means. The authorised sheet stays open meanwhile: `closeSheet` holds the
 * way to report to it, and `patience` the timer that limits the wait. The caller reports the
 * result through `completeApplePayTransaction` or `finishSheet`, and the first report uses up
 * `closeSheet`, so a later one no longer reaches the sheet.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { Observable, Subscription } from 'rxjs';
import { defer, EMPTY, finalize, from, map, of, switchMap } from 'rxjs';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { PAYMENT_PARTNERS_CONFIG } from '../../core/config/config-tokens';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import type { PaymentMeans } from '../purchase/payment-means';
import { OutcomeNotice } from '../submission/outcome-notice';
import { APPLE_PAY_MERCHANT_AUTHORIZATION } from './apple-pay-documents';
import { ApplePay, hasApplePay } from './apple-pay-plugin';
import { APPLE_PAY_CARDS, APPLE_PAY_REQUEST, buildPaymentSummaryItems } from './apple-pay-request';
import type { ApplePayResult } from './apple-pay-result';
import { readWebPayment, toPaymentInfo } from './apple-pay-result';
import type { WebSession } from './apple-pay-web-session';
import { webSessionClass } from './apple-pay-web-session';
import type { WalletPaymentAmounts } from './wallet-amounts';

/**
 * Cancelling and failing are values here, not rejections, so `runCheckout` can tell them apart in
 * one place and stay silent about a cancellation.
 */
export type ApplePayOutcome = { status: 'success'; result: ApplePayResult } | { status: 'cancelled' } | { status: 'error'; error: unknown };

/** After 30 seconds the sheet gives up and says that the payment failed, although the airline may still be booking. */
const SHEET_PATIENCE_MILLIS = 25_000;

const NOT_AVAILABLE = 'Apple Pay is not available. Please try another payment method.';
const CARD_NOT_TAKEN = 'This card type is not supported with Apple Pay. Please try another card or payment method.';

/** Pays with Apple Pay, through the sheet of the phone or of the browser. */
@Injectable({ providedIn: 'root' })
export class ApplePayService {
  private readonly api = inject(VexaApiService);
  private readonly flags = inject(FeatureFlagService);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly notifications = inject(NotificationService);
  private readonly notice = inject(OutcomeNotice);
  private readonly merchantIdentifier = inject(PAYMENT_PARTNERS_CONFIG).walletMerchantId;

  readonly isNative = Capacitor.isNativePlatform();
  readonly isApplePayEnabled = this.flags.isEnabledSignal(FeatureFlag.ApplePay);
  private readonly isEnabledOnWeb = this.flags.isEnabledSignal(FeatureFlag.ApplePayWeb);
  private readonly scriptLoaded = signal(false);
  private readonly canPayNatively = signal(false);
  /**
   * The browser's answer is no signal, so it is asked for only when `scriptLoaded` changes and is
   * remembered afterwards.
   */
  private readonly canPayOnWeb = computed(() => this.scriptLoaded() && canBrowserPay());
  readonly shouldShowApplePayButton = computed(() =>
    this.isNative ? this.isApplePayEnabled() && this.canPayNatively() : this.isEnabledOnWeb() && this.canPayOnWeb(),
  );

  /** Reports the outcome to the sheet while it is still open. */
  private closeSheet?: (isSuccess: boolean) => Promise<unknown> | void;
  private patience?: ReturnType<typeof setTimeout>;

  constructor() {
    // If the check fails, `canPayNatively` stays false and the button stays hidden.
    if (this.isNative && hasApplePay())
      ApplePay.canMakePayments(APPLE_PAY_CARDS).then(
        ({ canMakePayments }) => this.canPayNatively.set(canMakePayments),
        () => undefined,
      );
  }

  /** Call this once Apple's script for browsers has loaded. */
  notifyScriptLoaded() {
    this.scriptLoaded.set(true);
  }

  /**
   * Opens the sheet before this returns, and emits what to pay with. Completes without it if the traveller cancels, or after telling them
   * what went wrong.
   */
  runCheckout(amounts: WalletPaymentAmounts): Observable<PaymentMeans> {
    this.analytics.sendClickEvent('apple_pay_button', 'initiate_apple_pay');
    // Turns false when the subscription ends. If that happens before the sheet has answered,
    // nobody is left to pay, and a late authorisation must be closed as failed.
    let isWanted = true;
    // Started outright and not on subscription, because a browser accepts a payment session only
    // during the traveller's press.
    const outcome = this.initiatePayment(amounts).then((result) => {
      // The traveller left the page while the sheet was still open.
      if (!isWanted) this.completeApplePayTransaction(false);
      return result;
    });
    return from(outcome).pipe(
      finalize(() => (isWanted = false)),
      switchMap((outcome) => {
        if (outcome.status === 'cancelled') return EMPTY;
        if (outcome.status === 'error') console.error('Apple Pay failed:', outcome.error);
        const info = outcome.status === 'success' && toPaymentInfo(outcome.result);
        if (info) return of<PaymentMeans>({ by: 'applePay', info });
        // Closes a sheet whose card was refused or couldn't be read. After an error without an
        // open sheet this does nothing.
        this.completeApplePayTransaction(false);
        this.notice.stick(outcome.status === 'success' ? CARD_NOT_TAKEN : NOT_AVAILABLE);
        return EMPTY;
      }),
    );
  }

  initiatePayment(amounts: WalletPaymentAmounts): Promise<ApplePayOutcome> {
    return this.isNative ? this.initiateNativePayment(amounts) : this.initiateWebPayment(amounts);
  }

  /** Reports the outcome to the open sheet, and tells the traveller about a success. */
  completeApplePayTransaction(isSuccess: boolean) {
    this.finishSheet(isSuccess);
    if (isSuccess) void this.notifications.showNotification('Apple Pay payment successful!', { type: NotificationType.Success });
  }

  /**
   * Closes the sheet and says nothing else. It closes as successful while the outcome is unknown, because a traveller who reads "not
   * completed" would pay again.
   */
  finishSheet(isSuccess = true) {
    clearTimeout(this.patience);
    // The field is emptied before the closer runs, so a second call finds nothing to close.
    // Calling the closer inside `then` also turns an exception it throws at once into a rejection,
    // which is swallowed like the others.
    const close = this.closeSheet;
    this.closeSheet = undefined;
    // Closing fails if the sheet has already gone.
    void Promise.resolve()
      .then(() => close?.(isSuccess))
      .catch(() => undefined);
  }

  /**
   * Call this as soon as the traveller has authorised. It replaces an earlier sheet's closer and
   * timer. If no outcome arrives within 25 seconds, `finishSheet` runs with its default and closes
   * the sheet as successful, 5 seconds before the sheet would report a failure itself.
   */
  private keepSheet(close: NonNullable<ApplePayService['closeSheet']>) {
    clearTimeout(this.patience);
    this.closeSheet = close;
    this.patience = setTimeout(() => this.finishSheet(), SHEET_PATIENCE_MILLIS);
  }

  private async initiateNativePayment(amounts: WalletPaymentAmounts): Promise<ApplePayOutcome> {
    const { lines, total } = buildPaymentSummaryItems(amounts);
    const { merchantIdentifier } = this;
    try {
      const result = await ApplePay.initiatePayment({ ...APPLE_PAY_REQUEST, merchantIdentifier, paymentSummaryItems: [...lines, total] });
      // Reached only after an authorisation; a closed sheet rejects the call above and is turned
      // into a cancellation below.
      this.keepSheet((isSuccess) => ApplePay.completeLastTransaction({ status: isSuccess ? 'success' : 'failure' }));
      return { status: 'success', result };
    } catch (error) {
      return handlePaymentError(error);
    }
  }

  /**
   * Wraps the session's callbacks in one promise. Only the first `resolve` counts, so events that
   * arrive after a result or a failure can't change the outcome.
   */
  private initiateWebPayment(amounts: WalletPaymentAmounts) {
    return new Promise<ApplePayOutcome>((resolve) => {
      const fail = (error: unknown) => resolve(handlePaymentError(error));
      const SessionClass = webSessionClass();
      if (!SessionClass) return fail(new Error('ApplePaySession not available'));
      try {
        const { lines: lineItems, total } = buildPaymentSummaryItems(amounts);
        const session = new SessionClass(3, { ...APPLE_PAY_REQUEST, lineItems, total });
        let validation: Subscription | undefined;
        // The handlers have to be in place before `begin`, which sets off the validation. The
        // subscription is kept so that cancelling can end the request.
        session.onvalidatemerchant = () => (validation = this.validateMerchant(session, fail));
        session.onpaymentauthorized = ({ payment }) => {
          // Comes before the payment is read: if reading fails, `runCheckout` needs the closer to
          // report the failure to the sheet.
          this.keepSheet((isSuccess) =>
            session.completePayment({ status: isSuccess ? SessionClass.STATUS_SUCCESS : SessionClass.STATUS_FAILURE }),
          );
          try {
            resolve({ status: 'success', result: readWebPayment(payment) });
          } catch (error) {
            fail(error);
          }
        };
        // The sheet is already gone, so its closer is dropped without being called and the timer
        // stopped. Unsubscribing keeps a late merchant session from being handed to a closed
        // sheet.
        session.oncancel = () => {
          validation?.unsubscribe();
          clearTimeout(this.patience);
          this.closeSheet = undefined;
          resolve({ status: 'cancelled' });
        };
        session.begin();
      } catch (error) {
        fail(error);
      }
    });
  }

  private validateMerchant(session: WebSession, fail: (error: unknown) => void) {
    return this.authorizeMerchant().subscribe({
      next: (merchantSession) => session.completeMerchantValidation(merchantSession),
      error: (error: unknown) => {
        // Settles the promise before closing the sheet, so that a cancel event caused by `abort`
        // couldn't turn the error into a silent cancellation.
        fail(error);
        session.abort();
      },
    });
  }

  private authorizeMerchant(): Observable<unknown> {
    // `defer` turns an exception thrown while the request is being built into an error of the
    // stream, which `validateMerchant` handles.
    return defer(() =>
      this.api.graphQuery<{ applePayMerchantAuthorization?: { response?: string | null } | null }>(
        APPLE_PAY_MERCHANT_AUTHORIZATION,
        VexaServiceName.PCIPaymentService,
        { graphPath: true },
      ),
    ).pipe(
      map(({ data }) => {
        // A missing or empty response is parsed as "null" and refused on the next line. Malformed
        // JSON throws here, and both cases reach the same error handler, which closes the sheet.
        const merchantSession: unknown = JSON.parse(data?.applePayMerchantAuthorization?.response || 'null');
        if (!merchantSession) throw new Error('Merchant validation failed');
        return merchantSession;
      }),
    );
  }
}

function canBrowserPay() {
  try {
    return !!webSessionClass()?.canMakePayments();
  } catch {
    return false; // The browser refuses to answer on a page without a secure connection.
  }
}

/**
 * Only the phone's plugin reports a cancellation through this code; in a browser it arrives
 * through `oncancel`. Anything else thrown, even null, counts as an error.
 */
const handlePaymentError = (error: unknown): ApplePayOutcome =>
  (error as { code?: unknown } | null)?.code === 'USER_CANCELLED' ? { status: 'cancelled' } : { status: 'error', error };
