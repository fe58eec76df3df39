import type { PaymentInput } from '../../core/booking/payment-documents';

/** One payment in the airline's format. Points are sent as dollars, too, except for fares that are priced in points. */
export const dollarPayment = (
  paymentMethodCode: string,
  amount: number,
  paymentFields: PaymentInput['paymentFields'],
  storedPaymentKey?: string,
): PaymentInput => ({
  paymentMethodCode,
  amount,
  currencyCode: 'USD',
  installments: 1,
  paymentFields,
  ...(storedPaymentKey && { storedPaymentKey }),
});
