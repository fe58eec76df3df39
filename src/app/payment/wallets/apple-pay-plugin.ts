import { Capacitor, registerPlugin } from '@capacitor/core';
import type { APPLE_PAY_CARDS, APPLE_PAY_REQUEST, ApplePaySummaryItem } from './apple-pay-request';
import type { ApplePayResult } from './apple-pay-result';

export interface ApplePayRequest extends Readonly<typeof APPLE_PAY_REQUEST> {
  merchantIdentifier: string;
  /** The total comes last. */
  paymentSummaryItems: readonly ApplePaySummaryItem[];
}

/** Apple's payment sheet on a phone. */
export interface ApplePayPlugin {
  canMakePayments(options: typeof APPLE_PAY_CARDS): Promise<{ canMakePayments: boolean; canSetupCards?: boolean }>;
  /** The sheet stays open after the authorisation. If the traveller closes it, this fails with the code "USER_CANCELLED". */
  initiatePayment(request: ApplePayRequest): Promise<ApplePayResult>;
  completeLastTransaction(options: { status: 'success' | 'failure' }): Promise<void>;
}

const PLUGIN = 'ApplePayPlugin';

export const ApplePay = registerPlugin<ApplePayPlugin>(PLUGIN, {
  web: () => import('./apple-pay-plugin-web').then((file) => new file.ApplePayPluginWeb()),
});

/** An app that was built without the plugin has no Apple Pay. */
export const hasApplePay = () => Capacitor.isPluginAvailable(PLUGIN);
