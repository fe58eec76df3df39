// Documents for the loyalty service, and for the flight credits in the reservation system.

export interface Redeemable {
  redeemable?: { points?: number | null } | null;
}

/**
 * The error fields are requested although `Redeemable` doesn't declare them, so typed code sees
 * only the points.
 */
export const REDEEMABLE = {
  operationName: 'redeemable',
  query: 'query redeemable { redeemable { points errorMessage errorCode } }',
};

export interface ActiveSubprograms {
  activeSubprograms?: { subprograms?: string[] | null } | null;
}

export const ACTIVE_SUBPROGRAMS = {
  operationName: 'activeSubprograms',
  query: 'query activeSubprograms { activeSubprograms { subprograms errorMessage errorCode } }',
};

export interface Ledger {
  ledger?: { transactions?: WireTransaction[] | null } | null;
}

/**
 * Any of these fields may be absent or null, so a reader needs a fallback for each one it uses.
 */
export interface WireTransaction {
  comments?: string | null;
  agentName?: string | null;
  reasonCode?: string | null;
  createdUTC?: string | null;
  transactionID?: string | null;
  transactionType?: string | null;
  bankedPointsTotal?: number | null;
  /** A trip's record locator, or another source of the points. */
  referenceNumber?: string | null;
  /** Objects as text, with "=>" between key and value. */
  creditSummary?: string[] | null;
}

/**
 * Both dates are variables that may be left out. The fields requested per transaction are those of
 * `WireTransaction`, so a new one has to be added in both places.
 */
export const LEDGER = {
  operationName: 'ledger',
  query: `
    query ledgerTransactions($startDate: ISO8601DateTime, $endDate: ISO8601DateTime) {
      ledger(startDate: $startDate, endDate: $endDate) {
        transactions {
          comments agentName reasonCode createdUTC transactionID transactionType bankedPointsTotal referenceNumber creditSummary
        }
        errorMessage errorCode
      }
    }`,
};

export interface CertificateClaim {
  certificateClaim?: { voidId?: string | null; errorMessage?: string | null } | null;
}

/**
 * The input is required. Here the reason for a refusal comes as a message alone, without a code.
 */
export const CERTIFICATE_CLAIM = {
  operationName: 'certificateClaim',
  query: 'mutation certificateClaim($input: CertificateClaimInput!) { certificateClaim(input: $input) { voidId errorMessage } }',
};

export interface PersonAccount {
  personsAccount?: { totalAvailable?: number | null; collections?: FlightCredit[] | null } | null;
}

/** Money that the airline holds for a traveller. */
export interface FlightCredit {
  accountCollectionKey?: string | null;
  /** The part of `amount` that is left. */
  available?: number | null;
  amount?: number | null;
  createdDate?: string | null;
  transactionCode?: string | null;
  /**
   * Midnight after the last day on which the credit is valid: the tests expect
   * "2024-01-31T00:00:00" to come out of LoyaltyService as 30 January. Null if there is no such
   * date.
   */
  expiration?: string | null;
}

/**
 * Plain text, not an object with an operation name like the documents above. The person key is
 * required, so there has to be a person before this is sent.
 */
export const PERSON_ACCOUNT_QUERY = `
  query getPersonAccount($personKey: String!) {
    personsAccount(personKey: $personKey) {
      totalAvailable
      collections { accountCollectionKey available amount createdDate transactionCode expiration }
    }
  }`;
