import { PAYMENT_LIMIT } from '../api/answer-limit';

const OUTCOME = 'errorCode errorMessage';

/** One payment towards a booking. */
export interface PaymentInput {
  /** A card's type, or "LP", "LY" or "CF" for points and credits. */
  paymentMethodCode: string;
  /** In dollars, or in points for "LP". */
  amount: number;
  currencyCode: string;
  installments: number;
  paymentFields: Record<string, string | number>;
  /** Set for a card that the traveller has saved. */
  storedPaymentKey?: string;
}

export const ADD_PAYMENTS = {
  operationName: 'addPayments',
  limit: PAYMENT_LIMIT,
  query: `mutation AddPayments($input: AddPaymentsInput!) { addPayments(input: $input) { booking { fullBooking } ${OUTCOME} } }`,
};

export const APPLY_PROMO_CODE = {
  operationName: 'ApplyPromoCode',
  query: `
    mutation ApplyPromoCode($input: ApplyPromoCodeInput!) {
      applyPromoCode(input: $input) {
        booking { fullBooking }
        totalDiscountAmount
        baseFareDiscountAmount
        addonsDiscountAmount
        taxDiscountAmount
        ${OUTCOME}
      }
    }`,
};
