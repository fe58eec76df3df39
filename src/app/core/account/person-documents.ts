// GraphQL documents for the reservation system's person.

const PERSON_FRAGMENT = `
  fragment userPersonFragment on Person {
    personKey customerNumber
    storedPayments { accountName accountNumber default expiration paymentMethodCode paymentMethodType storedPaymentKey }
  }`;

/**
 * The first of two steps: the key found here is the variable of PERSON_QUERY. Without a key,
 * PersonReader sends no second query.
 */
export const PERSON_KEY_QUERY = 'query getUser($userKey: String!) { user(userKey: $userKey) { personKey } }';

/**
 * Carries its fragment along, because a GraphQL document has to define what it spreads. Documents
 * that append this query must not add the fragment again.
 */
export const PERSON_QUERY = `
  query getPerson($personKey: String!) { person(personKey: $personKey) { ...userPersonFragment } }
  ${PERSON_FRAGMENT}`;

// Changes that also read the changed person, in one request

export const EDIT_STORED_PAYMENT = `
  mutation editStoredPayment(
    $personStoredPaymentKey: String
    $request: Input_DeltaMapper__PersonStoredPaymentUpdateRequest
    $personKey: String
  ) {
    personStoredPaymentModify(personStoredPaymentKey: $personStoredPaymentKey, request: $request, personKey: $personKey) {
      storedPaymentKey personKey
    }
  }
  ${PERSON_QUERY}`;

/**
 * The deletion selects no fields, so the remaining cards can come only from the appended query.
 */
export const DELETE_STORED_PAYMENT = `
  mutation DeleteStoredPayment($personKey: String!, $personStoredPaymentKey: String!) {
    personStoredPaymentDelete(personKey: $personKey, personStoredPaymentKey: $personStoredPaymentKey)
  }
  ${PERSON_QUERY}`;
