/*
 * Gives a browser the same three methods as the phone plugin, but opens no sheet. The question
 * whether payment is possible resolves to a plain no, while paying and completing log a warning
 * and reject, so a caller has to handle the failure.
 */
import { WebPlugin } from '@capacitor/core';
import type { ApplePayPlugin } from './apple-pay-plugin';

const warn = (text: string) => console.warn(`ApplePayPlugin: ${text}`);

/** Refuses every call in a browser, where `ApplePayService` uses the browser's own payment session instead. */
export class ApplePayPluginWeb extends WebPlugin implements ApplePayPlugin {
  canMakePayments() {
    warn('canMakePayments is not supported on web. Use ApplePaySession directly for web Apple Pay.');
    return Promise.resolve({ canMakePayments: false, canSetupCards: false });
  }

  initiatePayment() {
    warn('initiatePayment is not supported on web. Use ApplePaySession directly for web Apple Pay.');
    return this.refuse();
  }

  completeLastTransaction() {
    warn('completeLastTransaction is not supported on web.');
    return this.refuse();
  }

  /**
   * `never` lets this one rejection serve methods that promise different results.
   */
  private refuse() {
    return Promise.reject<never>(this.unavailable('Apple Pay is not available on web platform.'));
  }
}
