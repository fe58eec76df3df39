/** The gateway's error codes that the app acts on. Of all others it only shows the catalogue's text. */
export const ApiErrorCode = {
  // Tokens
  IdentityTokenRefused: 'H1',
  SessionExpired: 'H2',
  UserServiceFailed: 'U0',
  LoginFailed: 'U1',
  WrongCredentials: 'U43',
  /** The password of a new account breaks the rules. */
  PasswordRejected: 'U44',

  // Booking
  BookingServiceFailed: 'B0',
  BookingFailed: 'B2',
  NotPaid: 'B3',
  /** The boarding passes of a cancelled flight are still valid. */
  PassesNotRevoked: 'B5',
  ChangeFailed: 'B10',
  FareSoldOut: 'B13',
  /** The gateway was asked for a commit's status too early. */
  CommitStatusUnknown: 'B16',
  SeatNotAdded: 'B21',
  /** Somebody has changed the booking since it was read. */
  BookingChanged: 'B36',
  PaymentDeclined: 'B37',
  PaymentFailed: 'P0',
  SeatTaken: 'NV8',
  NoRoomForInfant: 'MT16',
  /** The airline must see the guest's documents before it issues boarding passes. */
  DocumentsUnverified: 'BP5',
} as const;

/** Reasons why the gateway doesn't apply a promotion. */
export enum PromoErrorCode {
  H2 = 'H2',
  PC0 = 'PC0',
  PC1 = 'PC1',
  PC2 = 'PC2',
  PC3 = 'PC3',
  PC7 = 'PC7',
  PC10 = 'PC10',
  PC11 = 'PC11',
}

export interface ApiError {
  code: string;
  /** The text that the traveller sees. */
  displayMessage: string;
  /** Stays until it is dismissed. */
  sticky?: true;
  /** How long it is shown, in milliseconds; by default the toast decides. */
  timeout?: number;
}

/** Adds its code to each entry. An entry that is only a text needs no other settings. */
function catalogue<Code extends string>(entries: Record<Code, string | Omit<ApiError, 'code'>>) {
  const withCodes = Object.entries<string | Omit<ApiError, 'code'>>(entries).map(([code, entry]) => [
    code,
    { code, ...(typeof entry === 'string' ? { displayMessage: entry } : entry) },
  ]);
  return Object.fromEntries(withCodes) as Readonly<Record<Code, ApiError> & Partial<Record<string, ApiError>>>;
}

/** The gateway's error codes that the app shows to travellers. The caller handles all others. */
export class ApiErrors {
  static readonly CREATE_PREFIX = 'Unable to create';
  static readonly DELETE_PREFIX = 'Unable to delete';
  static readonly QUERY_PREFIX = 'Cannot get';
  static readonly QUERY_SUFFIX = 'at this time';
  static readonly UNKNOWN_PREFIX = 'Unknown';
  static readonly UNKNOWN_SUFFIX = 'service error';
  static readonly UPDATE_PREFIX = 'Unable to update';

  /** By code, which must match exactly. */
  static readonly ERROR_MAP = catalogue({
    // Session and sale
    NV1: 'Looks like your session has timed out. Head back to the homepage to start your search again.',
    NV2: 'Looks like your selected fare is no longer available. Try a new search.',
    NV3: "Oops! That didn't go right.",
    NV4: 'Your selected flight times conflict. Please choose new flights.',
    NV5: "Hey! It looks like you've already booked this trip. Contact us for details.",
    NV6: "Hey! It looks like you've already booked this flight. Contact us for details.",
    NV7: 'Invalid seat assignment key.',
    NV8: 'Seat already taken.',

    // Availability and low fares
    A0: `${ApiErrors.UNKNOWN_PREFIX} availability ${ApiErrors.UNKNOWN_SUFFIX}`,
    A3: 'Lowfare estimate query failed.',
    A4: 'Invalid lowfare request.',
    A5: 'Lowfare query failed.',
    A6: 'Lowfare soonest date query failed.',
    A7: 'Simple availability query failed.',

    // Booking
    B0: `${ApiErrors.UNKNOWN_PREFIX} booking ${ApiErrors.UNKNOWN_SUFFIX}`,
    B1: 'Unable to cancel your booking at this time',
    B2: 'Unable to book your flight at this time',
    B3: { displayMessage: 'Unable to complete the payment for your booking at this time', sticky: true },
    B4: 'Unable to get booking history at this time',
    B5: 'Failed to remove lift status.',
    B6: 'Unable to checkin at this time',
    B7: 'Unable to add a passenger at this time',
    B8: 'Error retrieving barcode',
    B9: 'Checkin eligibility failed.',
    B10: 'Unable to complete your flight change at this time',
    B11: 'Guest must check-in at the airport',
    B13: { displayMessage: 'One of your flights has just sold out. Please choose again.', timeout: 8000 },
    B18: 'Unable to resolve schedule changes at this time',
    B21: 'Add seat failed.',
    B23: "We weren't able to remove that item. Mind trying again?",
    B29: "Hmmm…those options aren't loading. A quick refresh should do it.",
    B36: { displayMessage: 'Your trip has changed in the meantime. Please look at it again.', timeout: 8000 },
    B37: 'Payment processing error, please try another payment method.',
    B45: 'Pet in Cabin limit reached for a flight on this booking. Please return to extras page.',
    B46: 'Pet in Cabin limit reached for a flight on this booking. Please return to extras page.',
    B51: "Something didn't go through on our end. Please give it another go.",
    B75: 'Add passenger details failed.',
    B83: 'Oops! It seems like our system is having trouble adding the bundle.',
    B84: 'Oops! There was an error adding your bundle.',
    B85: 'Looks like our system is having trouble figuring out the total.',
    B86: 'There seems to be an error causing incorrect balance details.',
    B105: { displayMessage: "International flights can't be booked within 2 hours of departure.", sticky: true },
    B107: 'Oops! Unaccompanied minors are not allowed on this booking.',
    B112: 'Failed to resolve partially flown booking.',

    // Customer contact
    CC0: 'Error accessing Customer Contact DB',
    CC1: 'Failed to create gladly conversation item',

    // Loyalty
    L0: `${ApiErrors.UNKNOWN_PREFIX} loyalty ${ApiErrors.UNKNOWN_SUFFIX}`,
    L1: 'Unable to retrieve your Loyalty Points at this time',
    L2: 'Unable to retrieve your Loyalty History at this time',
    L3: 'Bad certificate',
    L4: 'Invalid certificate',
    L5: 'Internal redeemable query failed',

    // Account and profile
    U0: `${ApiErrors.UNKNOWN_PREFIX} user ${ApiErrors.UNKNOWN_SUFFIX}`,
    U1: 'Login Failed',
    U2: 'File type you are trying to upload is not allowed',
    U3: 'The file you are trying to upload is too big',
    U4: { displayMessage: `${ApiErrors.CREATE_PREFIX} saved companion`, timeout: 8000 },
    U5: `${ApiErrors.CREATE_PREFIX} social media`,
    U6: { displayMessage: `${ApiErrors.DELETE_PREFIX} saved companion`, timeout: 8000 },
    U7: `${ApiErrors.DELETE_PREFIX} social media`,
    U8: { displayMessage: `${ApiErrors.UPDATE_PREFIX} profile`, timeout: 8000 },
    U9: `${ApiErrors.UPDATE_PREFIX} user`,
    U10: `${ApiErrors.QUERY_PREFIX} loyalty users ${ApiErrors.QUERY_SUFFIX}`,
    U11: `${ApiErrors.QUERY_PREFIX} saved contacts ${ApiErrors.QUERY_SUFFIX}`,
    U12: `${ApiErrors.CREATE_PREFIX} user`,
    U13: { displayMessage: `${ApiErrors.UPDATE_PREFIX} communication preferences`, timeout: 8000 },
    U14: { displayMessage: `${ApiErrors.QUERY_PREFIX} communication preferences ${ApiErrors.QUERY_SUFFIX}`, timeout: 8000 },
    U15: `${ApiErrors.CREATE_PREFIX} address`,
    U16: `${ApiErrors.DELETE_PREFIX} address`,
    U17: `${ApiErrors.UPDATE_PREFIX} address`,
    U18: `${ApiErrors.QUERY_PREFIX} addresses ${ApiErrors.QUERY_SUFFIX}`,
    U19: `${ApiErrors.QUERY_PREFIX} phone numbers ${ApiErrors.QUERY_SUFFIX}`,
    U20: `${ApiErrors.UPDATE_PREFIX} phone numbers ${ApiErrors.QUERY_SUFFIX}`,
    U21: `${ApiErrors.CREATE_PREFIX} phone nubmers ${ApiErrors.QUERY_SUFFIX}`,
    U22: `${ApiErrors.CREATE_PREFIX} SMS preference ${ApiErrors.QUERY_SUFFIX}`,
    U23: 'Verify personal info failed.',
    U24: `${ApiErrors.QUERY_PREFIX} contact methods ${ApiErrors.QUERY_SUFFIX}`,
    U25: `${ApiErrors.CREATE_PREFIX} employee ${ApiErrors.QUERY_SUFFIX}`,
    U26: `${ApiErrors.UNKNOWN_PREFIX} user ${ApiErrors.UNKNOWN_SUFFIX}`,
    U27: `${ApiErrors.UNKNOWN_PREFIX} user ${ApiErrors.UNKNOWN_SUFFIX}`,
    U28: 'Account linking failed.',
    U29: 'Sendgrid unsubscribe failed',
    U30: 'Sendgrid resubscribe failed',
    U31: 'Unable to add new payment method.',
    U32: '20 card limit reached.',
    U33: 'User information mismatch.',
    U34: 'Lookup argument must be provided.',
    U42: { displayMessage: 'This Known Traveler Number is already associated with another account.', timeout: 8000 },

    // Tokens
    H0: `${ApiErrors.UNKNOWN_PREFIX} generic error`,
    H1: 'Invalid token error.',
    H2: 'Expired token error.',

    // Payment
    P6: 'Apple Pay merchant authorization failed.',
    P7: { displayMessage: 'A payment is already being processed for this booking.', sticky: true },

    // Promo codes
    PC0: "We weren't able to apply that code. Mind trying again?",
    PC1: "We weren't able to apply that code. Mind trying again?",
    PC2: 'Looks like this code has already been used.',
    PC3: "We couldn't find that code. Please double-check it and try again.",
    PC7: "We weren't able to apply that code. Mind trying again?",
    PC10: "This promo code isn't active right now.",
    PC11: "Unfortunately this promo code doesn't include the routes or dates you selected.",

    // Trip insurance
    TI2: {
      displayMessage:
        'Trip Insurance was not successfully added to your trip. To add insurance to your booking, please cancel your flight and rebook.',
      sticky: true,
    },
    TP2: {
      displayMessage:
        'Trip Insurance was not successfully added to your trip. To add insurance to your booking, please cancel your flight and rebook.',
      sticky: true,
    },
    TP3: {
      displayMessage:
        'Trip Insurance was not successfully added to your trip. To add insurance to your booking, please cancel your flight and rebook.',
      sticky: true,
    },
    TP4: { displayMessage: 'Domestic travel insurance not available for international travel.', sticky: true },
    TP5: 'Payment for travel insurance was not processed successfully.',

    // My trips
    MT0: `${ApiErrors.UNKNOWN_PREFIX} my trips ${ApiErrors.UNKNOWN_SUFFIX}`,
    MT1: 'Invalid token error.',
    MT3: 'My trips failed.',
    MT4: 'Retrieve next trip failed.',
    MT5: 'Booking could not be added. Please try again later.',
    MT6: 'Booking could not be added. Please check that your account info matches the booking.',
    MT7: 'Booking could not be added. Please check that your account info matches the booking.',
    MT8: 'Invalid confirmation number.',
    MT9: 'Invalid loyalty number.',
    MT10: 'Add passenger address failed.',
    MT11: 'Update passenger address failed.',
    MT12: 'Delete passenger address failed.',
    MT13: 'Invalid address key.',
    MT14: 'Could not retrieve trips.',
    MT15: 'Add infant failed.',
    MT16: 'Infant availability error.',
    MT17: 'Add infant process failed.',
    MT18: 'Un-checkin process failed.',
    MT19: 'Re-checkin process failed.',
    MT20: 'Remove infant failed.',
    MT21: 'Remove infant process failed.',
    MT22: 'Retrieve standby list failed.',
    MT23: 'Offer card info failed.',
    MT24: 'Failed to retrieve SSR availability.',
    MT25: 'Failed to retrieve seatmaps.',
    MT26: 'Failed to retrieve bundle availability.',
    MT27: 'Bundle upgrade failed.',
    MT28: 'Failed to remove ssr.',
    MT29: 'Failed to remove seat.',
    MT30: 'Failed to add ssrs.',
    MT31: 'Failed to sell bundle.',
    MT32: 'Failed to auto assign seats.',
    MT33: 'Failed to retrieve seatmaps.',
    MT34: 'Bundle requirements not met.',

    // Check-in
    C11: 'Guest must check-in at the airport',
    C14: 'Guest must check-in at the airport',
    C23: 'Guest must check-in at the airport',

    // Help
    FR0: 'No results found',
    FR1: 'No results found',
    FR2: 'Error generating AI summary',
    FR3: 'Query has invalid characters',
    FR4: 'Question is too long',
    FR5: 'No question provided',
    FR6: 'Add feedback failed',
  });
}
