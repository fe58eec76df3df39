import type { GooglePayEnvironment } from './google-pay-plugin';
import type { GooglePaymentData, IsReadyToPayRequest, PaymentDataRequest } from './google-pay-request';

/** Google's payments client in a browser, reduced to what the app uses. */
export interface PaymentsClient {
  isReadyToPay(request: IsReadyToPayRequest): Promise<{ result: boolean }>;
  loadPaymentData(request: PaymentDataRequest): Promise<GooglePaymentData>;
  createButton(options: {
    buttonType: string;
    buttonColor: string;
    buttonSizeMode: string;
    buttonRadius: number;
    onClick: () => void;
  }): HTMLElement;
}

type PaymentsClientClass = new (options: { environment: GooglePayEnvironment }) => PaymentsClient;

/** Undefined until Google's library has loaded. */
export const paymentsClientClass = () =>
  (window as { google?: { payments?: { api?: { PaymentsClient?: PaymentsClientClass } } } }).google?.payments?.api?.PaymentsClient;
