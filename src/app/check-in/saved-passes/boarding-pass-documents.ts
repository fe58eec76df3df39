/**
 * Builds the GraphQL texts that read boarding passes and request wallet links, with two variants
 * of each operation. Both variants come from the same template, so they select the same fields and
 * their answers differ in the name of the root field, not in the fields below it.
 */
const NAME = 'first last middle suffix title';
const DESIGNATOR = 'arrival departure destination origin';
const IDENTIFIER = 'carrierCode identifier opSuffix';

/**
 * A field added here is requested by both variants of the query.
 */
const PASSES = `
  recordLocator currencyCode contactPhoneNumber
  boardingPasses {
    passenger {
      barCode customerNumber selecteeString dateOfBirth
      infant { gender name { ${NAME} } }
      name { ${NAME} }
    }
    segments {
      boardingTime departureStatus gate gateCloseTime originalBoardingTime originalGateCloseTime
      program { name number }
      designator { ${DESIGNATOR} }
      identifier { ${IDENTIFIER} }
      legs {
        bppr
        identifier { ${IDENTIFIER} }
        seat { designator }
        boarding { boardingSequence boardingZone }
        designator { ${DESIGNATOR} }
      }
      international
    }
    intlDocsVerified
  }
  errorCode errorMessage`;

/**
 * The answer arrives under `field`, while `name` only labels the query.
 */
const passes = (name: string, field: string) => `
  query ${name}($dotrezToken: String!, $journeyKey: String!) {
    ${field}(dotrezToken: $dotrezToken, journeyKey: $journeyKey) { ${PASSES} }
  }`;

/**
 * Here `name` is both the label and the root field. `link` differs by wallet: Apple's is a list,
 * Google's a single link.
 */
const wallet = (name: string, inputType: string, link: string) => `
  mutation ${name}($input: ${inputType}!) {
    ${name}(input: $input) { ${link} errorCode errorMessage }
  }`;

// Both generations of an operation share one address.

export const BOARDING_PASSES = { operationName: 'boardingPasses', query: passes('BoardingPasses', 'boardingPasses') };
/**
 * `operationName` stays that of the older variant although the query has its own name, because the
 * two share an address.
 */
export const BOARDING_PASSES_KMS = { operationName: 'boardingPasses', query: passes('BoardingPassesKms', 'boardingPassesKms') };

export const APPLE_WALLET_PASSES = {
  operationName: 'appleWalletPasses',
  query: wallet('appleWalletPasses', 'AppleWalletPassesInput', 'addToWalletLinks'),
};
export const APPLE_WALLET_PASSES_KMS = {
  operationName: 'appleWalletPasses',
  query: wallet('appleWalletPassesKms', 'AppleWalletPassesKmsInput', 'addToWalletLinks'),
};

export const GOOGLE_WALLET_PASSES = {
  operationName: 'googleWalletPasses',
  query: wallet('googleWalletPasses', 'GoogleWalletPassesInput', 'addToWalletLink'),
};
export const GOOGLE_WALLET_PASSES_KMS = {
  operationName: 'googleWalletPasses',
  query: wallet('googleWalletPassesKms', 'GoogleWalletPassesKmsInput', 'addToWalletLink'),
};
