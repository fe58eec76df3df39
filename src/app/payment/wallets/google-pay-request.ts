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

/** How the airline is known at Google Pay, and at the gateway that reads its tokens. */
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

/** What Google's sheet gives, as far as it is used. */
export interface GooglePaymentData {
  email?: string;
  paymentMethodData: {
    /** Names the card to its owner. */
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

/** The payment code of a card's network; none where the airline doesn't take it. */
export const getMethodCode = (network = '') => METHOD_CODES[network.toUpperCase()] ?? null;

/** The first word is the first name, the rest the last. */
export function splitName(name = '') {
  const [first = '', ...rest] = name.trim().split(/\s+/);
  return { first, last: rest.join(' ') };
}

/** With what the airline is paid; null for a card that it doesn't take. */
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
