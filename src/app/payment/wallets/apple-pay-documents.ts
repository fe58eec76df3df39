/** Asks the airline for the merchant session that Apple's sheet needs; `response` contains it as JSON. */
export const APPLE_PAY_MERCHANT_AUTHORIZATION = {
  operationName: 'ApplePayMerchantAuthorization',
  query: `
    query ApplePayMerchantAuthorization {
      applePayMerchantAuthorization { response errorCode errorMessage }
    }`,
};
