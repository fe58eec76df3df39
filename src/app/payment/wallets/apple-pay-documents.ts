/** Asks the airline for the session in which the phone's sheet opens; `response` holds it as JSON. */
export const APPLE_PAY_MERCHANT_AUTHORIZATION = {
  operationName: 'ApplePayMerchantAuthorization',
  query: `
    query ApplePayMerchantAuthorization {
      applePayMerchantAuthorization { response errorCode errorMessage }
    }`,
};
