import { Capacitor, registerPlugin } from '@capacitor/core';
import type { GooglePaymentData, IsReadyToPayRequest, PaymentDataRequest } from './google-pay-request';

export type GooglePayEnvironment = 'PRODUCTION' | 'TEST';

/** Google's payment sheet, on a phone and in a browser. */
export interface GooglePayPlugin {
  initialize(options: { environment: GooglePayEnvironment }): Promise<void>;
  isReadyToPay(request: IsReadyToPayRequest): Promise<{ readyToPay: boolean }>;
  /** If the traveller closes the sheet, this fails with the code "CANCELED". */
  loadPaymentData(request: PaymentDataRequest): Promise<GooglePaymentData>;
}

const PLUGIN = 'GooglePayPlugin';

export const GooglePay = registerPlugin<GooglePayPlugin>(PLUGIN, {
  web: () => import('./google-pay-plugin-web').then((file) => new file.GooglePayPluginWeb()),
});

/** An app that was built without the plugin has no Google Pay. */
export const hasGooglePay = () => Capacitor.isPluginAvailable(PLUGIN);
