import { WebPlugin } from '@capacitor/core';
import type { ApplePayPlugin } from './apple-pay-plugin';

const warn = (text: string) => console.warn(`ApplePayPlugin: ${text}`);

/** In a browser there is no plugin: the browser has Apple's session itself. */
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

  private refuse() {
    return Promise.reject<never>(this.unavailable('Apple Pay is not available on web platform.'));
  }
}
