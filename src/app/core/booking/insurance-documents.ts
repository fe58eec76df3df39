// Queries and mutations of the gateway's trip-insurance services.

const OUTCOME = 'errorCode errorMessage';

/**
 * `$quote` is declared non-null, so a GraphQL server rejects the request if the variable is
 * missing. The outcome fields stand beside `quoteResponse`, which lets an answer carry an error
 * code in place of a quote.
 */
export const INSURANCE_QUOTE = {
  operationName: 'quote',
  query: `
    query Quote($quote: QuoteAttributes!) {
      quote(quote: $quote) {
        quoteResponse { productCode planCode basePremium totalPremium benefitCode quoteId }
        ${OUTCOME}
      }
    }`,
};

/** Also returns the offer as HTML. */
export const INSURANCE_QUOTE_V2 = {
  operationName: 'quoteV2',
  query: `
    query QuoteV2($quote: QuoteAttributes!) {
      quoteV2(quote: $quote) {
        quoteResponse { html variant offerId quoteId productCode planCode benefitCode basePremium totalPremium }
        ${OUTCOME}
      }
    }`,
};

/**
 * Takes its data through the single required variable `$input`. `policyDetails` and the outcome
 * are separate fields of the same answer, so a reader can tell a refusal from a policy.
 */
export const INSURANCE_PURCHASE = {
  operationName: 'purchase',
  query: `
    mutation Purchase($input: PurchaseInput!) {
      purchase(input: $input) {
        policyDetails { policyNumber policyStatus effectiveDate expirationDate policyLookup }
        ${OUTCOME}
      }
    }`,
};
