import { ApiErrorCode, ApiErrors } from '../../core/model/api-errors';
import { BookingStatus } from '../../core/model/wire-enums';

/** A payment that has stopped before anything was paid, with what the traveller reads. */
export class PaymentStop extends Error {
  constructor(
    readonly code: string,
    readonly words: string,
  ) {
    super(code);
  }
}

export const AMOUNT_MISMATCH = 'Payment amount mismatches balance due. Contact customer support if the issue persists.';

/** A check before the payment has failed. */
export const TRY_AGAIN = "We couldn't start your payment, and nothing was charged. Please try again.";

/** Nobody knows whether the booking, or its change, is made. */
export const DO_NOT_PAY_AGAIN =
  "We don't know yet whether your payment went through. Please don't pay again: we keep checking, and My Trips shows what is booked.";

/** The page was loaded anew in the middle of a purchase. */
export const CHECK_EXTRAS = 'Your flight is booked. Please check your email to see whether your hotel or trip protection was bought, too.';

/** Of these the catalogue says too little to whoever pays. */
const OWN_WORDS: Partial<Record<string, string>> = {
  [BookingStatus.DuplicateBooking]:
    'You already have a booking for this flight. Please try changing your origin/destination or fly on different dates.',
  [ApiErrorCode.PassesNotRevoked]: 'There was an error with this cancellation. Please chat with customer service for help.',
  [ApiErrorCode.PaymentDeclined]:
    'Oops! Looks like your payment didn’t go through. Double-check your details and give it another go, or try a different payment method.',
};

/** What the page asks at once how to go on; on board it does so for a booking that has changed, too. */
const askedByPage = (isOnBoard: boolean): readonly string[] =>
  isOnBoard ? [ApiErrorCode.FareSoldOut, ApiErrorCode.BookingChanged] : [ApiErrorCode.FareSoldOut];

/** The services that sell. What others refuse, such as a token, tells a traveller nothing about the payment. */
const ABOUT_BOOKING = /^(B|P|NV)\d+$/;

/** How the traveller learns of a refused payment: in own words, by the catalogue's text for a code, or from the page. */
export function failureWords(
  code: string,
  isNewBooking: boolean,
  isOnBoard = false,
): { words: string } | { catalogued: string } | undefined {
  if (askedByPage(isOnBoard).includes(code)) return undefined;
  const words = OWN_WORDS[code];
  if (words) return { words };
  const isKnown = ABOUT_BOOKING.test(code) && !!ApiErrors.ERROR_MAP[code];
  return { catalogued: isKnown ? code : isNewBooking ? ApiErrorCode.BookingFailed : ApiErrorCode.ChangeFailed };
}
