import type { PaymentInput } from '../../core/booking/payment-documents';
import type { User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { EmailType } from '../../core/model/booking/booking-codes';
import { digitsOf } from '../../core/model/forms/field-rule';
import type { Maybe } from '../../core/model/maybe';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { regionFields, streetFields } from './billing-fields';
import { dollarPayment } from './dollar-payment';

/** The email address for the bank: the traveller's own, otherwise the booking's. */
const emailOf = (user: Maybe<User>, booking: Maybe<Booking>) =>
  user?.profile.emails?.[0]?.address ||
  booking?.contacts?.find(({ value }) => value.contactTypeCode === EmailType.Personal)?.value.emailAddress ||
  '';

/** Pays with a typed card, or with a stored one, which is sent by its key. */
export function createCreditCardPayment(
  dollars: number,
  info: Maybe<PaymentInfo>,
  user: Maybe<User>,
  booking: Maybe<Booking>,
): PaymentInput[] {
  const { storedPaymentKey, address, name } = info ?? {};
  // Typed in groups, but sent as digits only.
  const accountNumber = digitsOf(info?.accountNumber);
  if (!info || (!storedPaymentKey && !accountNumber)) throw new Error('Payment has no account info');
  const fields = {
    EXPDAT: info.expirationDate ?? '',
    'CC::VerificationCode': info.cvv ?? '',
    ...streetFields(address),
    'BillTo::FirstName': name?.first ?? '',
    'BillTo::MiddleName': name?.middle ?? '',
    'BillTo::LastName': name?.last ?? '',
    'BillTo::Email': emailOf(user, booking),
    ...regionFields(address),
    ...(!storedPaymentKey && { ACCTNO: accountNumber }),
  };
  return [dollarPayment(info.paymentMethodCode ?? '', dollars, fields, storedPaymentKey)];
}
