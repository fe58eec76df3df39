import type { APPLE_PAY_REQUEST, ApplePaySummaryItem } from './apple-pay-request';
import type { WebPayment } from './apple-pay-result';

/** Apple's payment session in a browser, as far as it is used here. */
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

/** Only where Apple's script has brought it, or the browser itself. */
export const webSessionClass = () => (window as { ApplePaySession?: WebSessionClass }).ApplePaySession;
