import type { GooglePaymentData, IsReadyToPayRequest, PaymentDataRequest } from './google-pay-request';
import type { GooglePayEnvironment } from './google-pay-plugin';

/** Google's client in a browser, as far as it is used here. */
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

/** Only where Google's library has loaded. */
export const paymentsClientClass = () =>
  (window as { google?: { payments?: { api?: { PaymentsClient?: PaymentsClientClass } } } }).google?.payments?.api?.PaymentsClient;
