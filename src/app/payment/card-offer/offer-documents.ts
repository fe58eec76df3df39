/**
 * Holds the GraphQL documents for the card offer, each paired with its operation name. The two
 * error fields are spliced into every document as plain text, so they have to stand inside the
 * braces of a type that has both.
 */
const REFUSAL = 'errorCode errorMessage';

export const OFFER = {
  operationName: 'offer',
  query: `query Offer($offer: OfferAttributes!) { offer(offer: $offer) { offerId pvtDate availableDate expiryDate ${REFUSAL} } }`,
};

export const APPLY_PRESCREEN = {
  operationName: 'ApplyPreScreen',
  query: `
    mutation ApplyPreScreen($input: ApplyPreScreenInput!) {
      applyPreScreen(input: $input) {
        offer {
          offerId prescreenId decisionStatus approvedDecisionExpiryDate tncUrl optOutUrl decisionMessage approvedProductType
          approvedProductLevel
        }
        ${REFUSAL}
      }
    }`,
};

export const PRESCREEN_CAPTURE = {
  operationName: 'PreScreenCapture',
  query: `
    mutation PrescreenOfferCapture($input: PrescreenOfferCaptureInput!) {
      prescreenOfferCapture(input: $input) { clientMutationId ${REFUSAL} status }
    }`,
};

/**
 * `initPostInParams` copies these six result fields into the parameters for the issuer's page,
 * with an empty string for a missing one.
 */
export const POST_IN = {
  operationName: 'PostIn',
  query: `
    query PostIn($postIn: PostInAttributes!) {
      postIn(postIn: $postIn) {
        postInResult { session keyId signKeyId securedDetails sessionDetails signature }
        ${REFUSAL}
      }
    }`,
};

export const ONBOARD_APPLICATION = {
  operationName: 'OnboardApplication',
  query: `
    mutation OnboardApplication($input: OnboardApplicationInput!) {
      onboardApplication(input: $input) { commissionNumber ${REFUSAL} }
    }`,
};

/**
 * The error fields are requested for the status and again for its details. Polling compares
 * `status` and the message in the details to tell whether there is an answer yet.
 */
export const POSTBACK_STATUS = {
  operationName: 'postbackStatus',
  query: `
    query PostbackStatus($redisKey: String!, $navToken: String) {
      postbackStatus(redisKey: $redisKey, navToken: $navToken) {
        status
        details { decision message ${REFUSAL} }
        ${REFUSAL}
      }
    }`,
};
