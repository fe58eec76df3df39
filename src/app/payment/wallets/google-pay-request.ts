import { GooglePayCardType } from '../../core/model/forms/card-types';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';
import { encodeBase64 } from './base64';

const API = { apiVersion: 2, apiVersionMinor: 0 };
const ACCEPTED_CARDS = {
  allowedAuthMethods: ['PAN_ONLY', 'CRYPTOGRAM_3DS'],
  allowedCardNetworks: ['AMEX', 'DISCOVER', 'MASTERCARD', 'VISA'],
};

export const buildIsReadyToPayRequest = () => ({ ...API, allowedPaymentMethods: [{ type: 'CARD', parameters: ACCEPTED_CARDS }] });
export type IsReadyToPayRequest = ReturnType<typeof buildIsReadyToPayRequest>;

/** How Google Pay, and the gateway that reads its tokens, know the airline. */
export interface GooglePayMerchant {
  gatewayMerchantId: string;
  merchantId: string;
  merchantName: string;
}

export const buildPaymentRequest = (totalDue: number, { gatewayMerchantId, ...merchantInfo }: GooglePayMerchant) => ({
  ...API,
  allowedPaymentMethods: [
    {
      type: 'CARD',
      parameters: { ...ACCEPTED_CARDS, billingAddressRequired: true, billingAddressParameters: { format: 'FULL' } },
      tokenizationSpecification: { type: 'PAYMENT_GATEWAY', parameters: { gateway: 'cybersource', gatewayMerchantId } },
    },
  ],
  merchantInfo,
  transactionInfo: {
    countryCode: 'US',
    currencyCode: 'USD',
    totalPriceStatus: 'FINAL',
    totalPriceLabel: 'Total',
    totalPrice: totalDue.toFixed(2),
  },
  emailRequired: true,
});
export type PaymentDataRequest = ReturnType<typeof buildPaymentRequest>;

/** The data from Google's sheet, reduced to what the app uses. */
export interface GooglePaymentData {
  email?: string;
  paymentMethodData: {
    /** Describes the card to its owner. */
    description?: string;
    info?: {
      cardNetwork?: string;
      billingAddress?: Partial<
        Record<'name' | 'address1' | 'address2' | 'locality' | 'administrativeArea' | 'postalCode' | 'countryCode', string>
      >;
    };
    tokenizationData: { token?: string };
  };
}

const METHOD_CODES: Readonly<Partial<Record<string, GooglePayCardType>>> = {
  VISA: GooglePayCardType.GoogleVisa,
  MASTERCARD: GooglePayCardType.GoogleMasterCard,
  AMEX: GooglePayCardType.GoogleAmex,
  DISCOVER: GooglePayCardType.GoogleDiscover,
};

/** The airline's payment code for a card network; null if it doesn't accept the network. */
export const getMethodCode = (network = '') => METHOD_CODES[network.toUpperCase()] ?? null;

/** Takes the first word as the first name, and the rest as the last name. */
export function splitName(name = '') {
  const [first = '', ...rest] = name.trim().split(/\s+/);
  return { first, last: rest.join(' ') };
}

/** The payment details for the airline; null if it doesn't accept the card. */
export function toPaymentInfo({ email, paymentMethodData }: GooglePaymentData): WalletPaymentInfo | null {
  const { cardNetwork, billingAddress = {} } = paymentMethodData.info ?? {};
  const { description, tokenizationData } = paymentMethodData;
  const { token } = tokenizationData;
  const paymentMethodCode = getMethodCode(cardNetwork);
  if (!paymentMethodCode || !token) return null;
  const { name, address1 = '', address2 = '', locality = '', administrativeArea = '', postalCode = '', countryCode = '' } = billingAddress;
  return {
    token: encodeBase64(token),
    paymentMethodCode,
    ...(description && { card: description }),
    name: splitName(name),
    address: { line1: address1, line2: address2, city: locality, state: administrativeArea, zip: postalCode, countryCode },
    ...(email && { email }),
  };
}
