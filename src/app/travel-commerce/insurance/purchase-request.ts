import { parseRecord } from '../../core/api/failure';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import type { InsuranceRequestData } from './quote-request';
import { createBaseRequest } from './quote-request';
import type { InsuranceAddress } from './us-state-address';

/** An offer from the insurer. Its codes are sent back unchanged. */
export interface InsuranceQuote {
  productCode?: string | null;
  planCode?: string | null;
  benefitCode?: string | null;
  quoteId?: string | null;
  basePremium?: string | number | null;
  totalPremium?: string | number | null;
}

function addressOf({ address }: PaymentInfo): InsuranceAddress {
  const { line1, line2, city, state, countryCode, zip } = address ?? {};
  return { street1: line1, street2: line2 ?? '', city, stateCode: state, countryCode: countryCode ?? 'US', postalCode: zip?.trim() };
}

const joined = (...names: unknown[]) => names.filter(Boolean).join(' ');

/** The cardholder's name. If it wasn't typed, the stored card has it as JSON or as plain text. */
export function cardHolderNameOf({ name, accountName }: PaymentInfo) {
  const typed = joined(name?.first, name?.last);
  if (typed.length > 2) return typed;
  const stored = parseRecord(accountName);
  return stored ? joined(stored['first'], stored['last']) : (accountName ?? '');
}

/** Contains the card, so it is only sent, and never stored or reported. */
export function createPurchaseRequest(payment: PaymentInfo, recordLocator: string, quote: InsuranceQuote, data: InsuranceRequestData) {
  const address = addressOf(payment);
  const { benefitCode, planCode, quoteId, basePremium, totalPremium } = quote;
  const card = {
    cardHolderName: cardHolderNameOf(payment),
    cardType: payment.paymentMethodCode,
    cardNumber: payment.accountNumber?.replaceAll('-', ''),
    expirationDate: payment.expirationDate,
    securityCode: payment.cvv,
    cardHolderAddress: address,
  };
  const trip = createBaseRequest({ ...data, address });
  return { recordLocator, purchase: { ...trip, benefitCode, planCode, quoteId, basePremium, totalPremium, payments: [card] } };
}
