/*
 * Translates the card issued by the provider into the application's own address and payment
 * details. The address conversion stands on its own because trip protection is also priced by it,
 * before any payment details are built.
 */
import type { BillingAddress } from '../../core/model/booking/purchase';
import { getExpirationDate } from '../../core/model/forms/card-expiry';
import { CARD_NAME_PATTERN } from '../../core/model/forms/card-name';
import { getCreditCardType } from '../../core/model/forms/card-types';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { PaymentType } from '../../core/model/payment/payment-type';
import type { UpliftToken } from './uplift-provider';

/**
 * An empty country becomes US as well as a missing one, while the other fields only replace
 * missing values.
 */
export const billingAddressOf = ({ contact }: UpliftToken): BillingAddress => ({
  countryCode: contact.country || 'US',
  line1: contact.street_address ?? '',
  line2: contact.street_address2 ?? '',
  city: contact.city ?? '',
  state: contact.region ?? '',
  zip: contact.postal_code ?? '',
});

/** The payment details of the provider's card, which pays like a typed one. */
export function upliftCardInfo(token: UpliftToken): PaymentInfo {
  // A name that doesn't match the pattern leaves all three parts undefined, and the JSON text then
  // becomes an empty object.
  const { first, middle, last } = CARD_NAME_PATTERN.exec(token.name_on_card)?.groups ?? {};
  const name = { first, middle, last };
  // Month 8 of 2030 becomes 08/30 before it is converted.
  const month = String(token.expiration_month).padStart(2, '0');
  return {
    accountName: JSON.stringify(name),
    accountNumber: token.card_number,
    address: { ...billingAddressOf(token), countryCode: 'US', line2: '' },
    cvv: token.card_ccv,
    expirationDate: getExpirationDate(`${month}/${String(token.expiration_year).slice(-2)}`),
    name,
    paymentMethodCode: getCreditCardType(token.card_number),
    selectedPaymentMethod: PaymentType.Uplift,
  };
}
