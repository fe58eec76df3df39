/*
 * Turns an authorised payment into the details that the airline is sent. A browser's payment first
 * passes through `readWebPayment`, which gives it the shape that the phone's plugin returns, so
 * `toPaymentInfo` can treat both alike. A card network without a code and data that can't be read
 * both end as null, which leaves the caller a single case to check.
 */
import { ApplePayCardType } from '../../core/model/forms/card-types';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';
import { encodeBase64 } from './base64';

/** What the sheet returns once the traveller has authorised it, on a phone and in a browser alike. */
export interface ApplePayResult {
  token: {
    /** Passed on unchanged. */
    paymentData: string;
    transactionIdentifier: string;
    paymentMethod: { displayName: string; network: string; type: string };
  };
  billingContact?: {
    givenName?: string;
    familyName?: string;
    emailAddress?: string;
    postalAddress?: { street?: string; city?: string; state?: string; postalCode?: string; isoCountryCode?: string };
  };
}

/** A contact in the format of the browser's session. */
export interface WebContact {
  givenName?: string;
  familyName?: string;
  emailAddress?: string;
  addressLines?: string[];
  locality?: string;
  administrativeArea?: string;
  postalCode?: string;
  countryCode?: string;
}

export interface WebPayment {
  token: {
    paymentData: object;
    transactionIdentifier: string;
    paymentMethod: { displayName?: string; network?: string; type?: string; billingContact?: WebContact };
  };
  billingContact?: WebContact;
}

/**
 * The keys must be lower case, because `getMethodCode` lowers the network's name before the
 * lookup: "MasterCard" and "masterCard" both find `mastercard`.
 */
const METHOD_CODES: Readonly<Partial<Record<string, ApplePayCardType>>> = {
  visa: ApplePayCardType.AppleVisa,
  mastercard: ApplePayCardType.AppleMasterCard,
  amex: ApplePayCardType.AppleAmex,
  discover: ApplePayCardType.AppleDiscover,
};

/** The airline's payment code for a card network; null if it doesn't accept the network. */
export const getMethodCode = (network: string) => METHOD_CODES[network.toLowerCase()] ?? null;

/** The payment details for the airline; null if it doesn't accept the card, or if the card can't be read. */
export function toPaymentInfo(result: ApplePayResult): WalletPaymentInfo | null {
  // Reading throws if a needed part is absent, for example when the network is null and has no
  // `toLowerCase`.
  try {
    return readResult(result);
  } catch (error) {
    console.error('Failed to process Apple Pay result:', error);
    return null;
  }
}

/**
 * Only the network decides whether there is a result. Missing parts of the name or address become
 * empty strings, whereas an empty card name or email is left out of the result altogether.
 */
function readResult({ token, billingContact }: ApplePayResult): WalletPaymentInfo | null {
  const { network, displayName } = token.paymentMethod;
  const paymentMethodCode = getMethodCode(network);
  if (!paymentMethodCode) return null;
  const { givenName = '', familyName = '', emailAddress, postalAddress = {} } = billingContact ?? {};
  const { street = '', city = '', state = '', postalCode = '', isoCountryCode = '' } = postalAddress;
  return {
    token: token.paymentData,
    paymentMethodCode,
    ...(displayName && { card: displayName }),
    name: { first: givenName, last: familyName },
    address: { line1: street, line2: '', city, state, zip: postalCode, countryCode: isoCountryCode },
    ...(emailAddress && { email: emailAddress }),
  };
}

/**
 * Address lines are joined into one street, so "24 Harbor Street" and "Apt 5" become "24 Harbor
 * Street, Apt 5". `readResult` puts that into `line1` and leaves `line2` empty.
 */
export const normalizeWebBillingContact = (contact: WebContact): ApplePayResult['billingContact'] => ({
  givenName: contact.givenName,
  familyName: contact.familyName,
  emailAddress: contact.emailAddress,
  postalAddress: {
    street: contact.addressLines?.join(', ') ?? '',
    city: contact.locality ?? '',
    state: contact.administrativeArea ?? '',
    postalCode: contact.postalCode ?? '',
    isoCountryCode: contact.countryCode ?? '',
  },
});

/**
 * The browser delivers the payment data as an object, so it is written as JSON and encoded to
 * become a string. The payment's own contact takes precedence over the card's. A missing network
 * becomes an empty string, which has no payment code and is therefore refused like an unaccepted
 * card.
 */
export function readWebPayment({ token, billingContact }: WebPayment): ApplePayResult {
  const { displayName = '', network = '', type = '', billingContact: ofCard } = token.paymentMethod;
  const contact = billingContact ?? ofCard;
  return {
    token: {
      paymentData: encodeBase64(JSON.stringify(token.paymentData)),
      transactionIdentifier: token.transactionIdentifier,
      paymentMethod: { displayName, network, type },
    },
    billingContact: contact && normalizeWebBillingContact(contact),
  };
}
