/*
 * Holds what both kinds of payment sheet are asked to show and accept. The phone's availability
 * check and the payment requests share one list of cards, so they can't disagree.
 * `buildPaymentSummaryItems` keeps the total apart from the lines, because the browser's session
 * takes it in a field of its own while the phone's request expects it as the last line.
 */
import type { WalletPaymentAmounts } from './wallet-amounts';

export enum ApplePayNetwork {
  Visa = 'visa',
  MasterCard = 'masterCard',
  Amex = 'amex',
  Discover = 'discover',
}

export enum ApplePayMerchantCapability {
  Supports3DS = 'supports3DS',
  SupportsEMV = 'supportsEMV',
  SupportsCredit = 'supportsCredit',
  SupportsDebit = 'supportsDebit',
}

export enum ApplePayContactField {
  EmailAddress = 'emailAddress',
  Name = 'name',
  PhoneNumber = 'phoneNumber',
  PostalAddress = 'postalAddress',
}

export enum ApplePaySummaryItemType {
  Final = 'final',
  Pending = 'pending',
}

/** A line in the sheet. */
export interface ApplePaySummaryItem {
  label: string;
  /** Dollars with two decimals. */
  amount: string;
  type: ApplePaySummaryItemType;
}

/** The cards that can pay. */
export const APPLE_PAY_CARDS = {
  supportedNetworks: [ApplePayNetwork.Visa, ApplePayNetwork.MasterCard, ApplePayNetwork.Amex, ApplePayNetwork.Discover],
  merchantCapabilities: [
    ApplePayMerchantCapability.Supports3DS,
    ApplePayMerchantCapability.SupportsCredit,
    ApplePayMerchantCapability.SupportsDebit,
  ],
};

/** The settings that are the same for every payment. */
export const APPLE_PAY_REQUEST = {
  countryCode: 'US',
  currencyCode: 'USD',
  ...APPLE_PAY_CARDS,
  requiredBillingContactFields: [ApplePayContactField.Name, ApplePayContactField.PostalAddress],
};

/** The lines in the sheet, without those that have no amount, and the total. */
export function buildPaymentSummaryItems({ baseFareAmount, addOnsAmount, taxesAndFeesAmount, totalDue }: WalletPaymentAmounts) {
  const item = (label: string, dollars: number): ApplePaySummaryItem => ({
    label,
    amount: dollars.toFixed(2),
    type: ApplePaySummaryItemType.Final,
  });
  // An amount of 0 or less gives undefined, which the filter below removes. A base fare of 120,
  // add-ons of 10.5 and taxes of 0 leave two lines, "120.00" and "10.50". The total skips this
  // check, so it is shown even as "0.00".
  const ifAny = (label: string, dollars: number) => (dollars > 0 ? item(label, dollars) : undefined);
  const lines = [ifAny('Base Fare', baseFareAmount), ifAny('Add-Ons', addOnsAmount), ifAny('Taxes & Fees', taxesAndFeesAmount)];
  return { lines: lines.filter((line) => !!line), total: item('Tavro Airways', totalDue) };
}
