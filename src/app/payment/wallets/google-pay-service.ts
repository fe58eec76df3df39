/*
 * Decides whether Google Pay can be offered, checks that it is ready, and runs a payment through
 * the plugin, which hides the difference between phone and browser. Both the readiness check and a
 * payment first wait for the shared initialization. Results reach the button as signals for
 * readiness and the loaded script, and as an outcome object for a payment, so callers handle a
 * cancelled or failed sheet without catching errors.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { KVQ_CONFIG, PAYMENT_PARTNERS_CONFIG } from '../../core/config/config-tokens';
import { FeatureFlag } from '../../core/model/feature-flag';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { paymentsClientClass } from './google-pay-library';
import type { GooglePayEnvironment } from './google-pay-plugin';
import { GooglePay, hasGooglePay } from './google-pay-plugin';
import { buildIsReadyToPayRequest, buildPaymentRequest, toPaymentInfo } from './google-pay-request';

/**
 * Closing the sheet is an outcome of its own, so that it isn't shown or logged as an error.
 */
export type GooglePayOutcome =
  | { status: 'success'; info: WalletPaymentInfo }
  | { status: 'cancelled' }
  | { status: 'unsupported-card' }
  | { status: 'error'; error: unknown };

/** Pays with Google Pay, on Android phones and in browsers. */
@Injectable({ providedIn: 'root' })
export class GooglePayService {
  private readonly flags = inject(FeatureFlagService);
  private readonly partners = inject(PAYMENT_PARTNERS_CONFIG);

  readonly environment: GooglePayEnvironment = inject(KVQ_CONFIG).envName === 'production' ? 'PRODUCTION' : 'TEST';
  /**
   * Field initializers run in order, and canAttempt reads the flags, so this must stay below their
   * injection. The platform is examined once here, while the flag behind the signal can still
   * change.
   */
  readonly canAttemptGooglePay = this.canAttempt();
  private readonly readyToPay = signal(false);
  /**
   * Stays false until a check has succeeded, and turns false again if the flag is switched off,
   * even though readyToPay keeps its value.
   */
  readonly isGooglePayReady = computed(() => this.canAttemptGooglePay() && this.readyToPay());
  private readonly scriptLoaded = signal(false);
  readonly isScriptLoaded = this.scriptLoaded.asReadonly();

  private initialization?: Promise<void>;
  private readiness?: Promise<boolean>;

  notifyScriptLoaded() {
    this.scriptLoaded.set(true);
  }

  /** All callers share one attempt. If it fails, the next call tries again. */
  initialize(): Promise<void> {
    return (this.initialization ??= GooglePay.initialize({ environment: this.environment }).catch((error: unknown) => {
      this.initialization = undefined;
      throw error;
    }));
  }

  /** Only checks again if the check has failed. */
  checkReadyToPay(): Promise<boolean> {
    // An answer of "not ready" is kept like any other. Only an error clears the stored promise.
    return (this.readiness ??= this.runIsReadyToPay());
  }

  async initiatePayment({ totalDue }: { totalDue: number }): Promise<GooglePayOutcome> {
    try {
      // Makes the sheet usable even if nobody has checked readiness before, and costs nothing once
      // initialized.
      await this.initialize();
      const { googlePay, merchantName, walletMerchantId } = this.partners;
      const merchant = { gatewayMerchantId: walletMerchantId, merchantId: googlePay.merchantId, merchantName };
      const data = await GooglePay.loadPaymentData(buildPaymentRequest(totalDue, merchant));
      const info = mapResult(data);
      return info ? { status: 'success', info } : { status: 'unsupported-card' };
    } catch (error) {
      // A promise can reject with null or undefined, which can't be destructured, hence the empty
      // object.
      const { code, statusCode } = (error ?? {}) as { code?: unknown; statusCode?: unknown };
      // The code is accepted in either field, whichever one the rejected error carries it in.
      if ([code, statusCode].includes('CANCELED')) return { status: 'cancelled' };
      console.error('Google Pay: loadPaymentData failed', error);
      return { status: 'error', error };
    }
  }

  private canAttempt() {
    if (!Capacitor.isNativePlatform()) return this.flags.isEnabledSignal(FeatureFlag.GooglePayWeb);
    // Google Pay is left out on iOS whatever the flag says, and on a phone whose app lacks the
    // plugin. Both get a signal that is constantly false.
    const isPossible = Capacitor.getPlatform() !== 'ios' && hasGooglePay();
    return isPossible ? this.flags.isEnabledSignal(FeatureFlag.GooglePayMobile) : signal(false).asReadonly();
  }

  private async runIsReadyToPay() {
    try {
      await this.initialize();
      // In a browser, initialize has loaded the library by now. This comes before the readiness
      // request, so the script counts as loaded even if that request fails.
      if (paymentsClientClass()) this.notifyScriptLoaded();
      const { readyToPay } = await GooglePay.isReadyToPay(buildIsReadyToPayRequest());
      this.readyToPay.set(readyToPay);
      return readyToPay;
    } catch (error) {
      console.error('Google Pay: isReadyToPay failed', error);
      this.readyToPay.set(false);
      // Lets the next checkReadyToPay start over. This call itself resolves to false and doesn't
      // reject.
      this.readiness = undefined;
      return false;
    }
  }
}

/**
 * Returns null both for a card that isn't accepted and for data that can't be converted, so
 * initiatePayment reports either as 'unsupported-card'.
 */
function mapResult(data: Parameters<typeof toPaymentInfo>[0]) {
  try {
    return toPaymentInfo(data);
  } catch (error) {
    // Logs only the message, because the data contains the token.
    console.error('Failed to process Google Pay result:', (error as Error).message);
    return null;
  }
}
