import type { APPLE_PAY_REQUEST, ApplePaySummaryItem } from './apple-pay-request';
import type { WebPayment } from './apple-pay-result';

/** Apple's payment session in a browser, reduced to what the app uses. */
export interface WebSession {
  onvalidatemerchant?: () => void;
  onpaymentauthorized?: (event: { payment: WebPayment }) => void;
  oncancel?: () => void;
  begin(): void;
  abort(): void;
  completeMerchantValidation(session: unknown): void;
  completePayment(result: { status: number }): void;
}

interface WebSessionClass {
  new (
    version: number,
    request: Readonly<typeof APPLE_PAY_REQUEST> & { lineItems: readonly ApplePaySummaryItem[]; total: ApplePaySummaryItem },
  ): WebSession;
  readonly STATUS_SUCCESS: number;
  readonly STATUS_FAILURE: number;
  canMakePayments(): boolean;
}

/** Undefined unless Apple's script or the browser itself provides it. */
export const webSessionClass = () => (window as { ApplePaySession?: WebSessionClass }).ApplePaySession;
