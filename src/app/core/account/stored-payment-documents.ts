/** The card types that the gateway knows. */
export enum CardTypeCode {
  AX = 'AX',
  DS = 'DS',
  MC = 'MC',
  /**
   * A code that equals no value of this enum is not mapped to Other: `PersonService` sends it as
   * undefined.
   */
  Other = 'Other',
  VB = 'VB',
  VI = 'VI',
}

/**
 * `errorCode` decides the outcome: `PersonService` treats a reply that has one as refused, even if
 * it has a person.
 */
export const ADD_STORED_PAYMENT = {
  operationName: 'AddStoredPayment',
  query: `
    mutation AddStoredPayment($input: AddStoredPaymentInput!) {
      addStoredPayment(input: $input) {
        storedPaymentResponse {
          storedPaymentKey
          person {
            customerNumber
            personKey
            storedPayments { accountName accountNumber default expiration paymentMethodCode paymentMethodType storedPaymentKey }
          }
        }
        errorCode errorMessage
      }
    }`,
};
