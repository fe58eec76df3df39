import type { PaymentInput } from '../../core/booking/payment-documents';

/** One payment as the airline takes it. Points are an amount in dollars, too, but for those in which the fares themselves are priced. */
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
