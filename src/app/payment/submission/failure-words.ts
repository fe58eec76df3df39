import { OUTDATED_AND_UNPAID } from '../../core/booking/outdated-trip';
import type { PurchaseRecord } from '../../core/booking/purchase-record';
import { extrasThatAre } from '../../core/booking/purchase-record';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { ApiErrorCode, ApiErrors } from '../../core/model/api-errors';
import { Flows } from '../../core/model/booking/booking-codes';
import { BookingStatus } from '../../core/model/wire-enums';
import { changesBookedTrip, flowOf } from '../../core/navigation/flow';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import type { Press } from './payments-of-press';

export const isOnBoard = (url: string) => url.startsWith(MobileOnboardExperienceRoutes.Payment);

/** A payment that was stopped before anything was charged, with the text for the traveller. */
export class PaymentStop extends Error {
  constructor(
    readonly code: string,
    readonly words: string,
  ) {
    super(code);
  }
}

export const AMOUNT_MISMATCH = 'Payment amount mismatches balance due. Contact customer support if the issue persists.';

/** For a check that failed before the payment. */
export const TRY_AGAIN = "We couldn't start your payment, and nothing was charged. Please try again.";

/** For an unknown outcome: the booking, or its change, may have been made or not. */
export const DO_NOT_PAY_AGAIN =
  "We don't know yet whether your payment went through. Please don't pay again: we keep checking, and My Trips shows what is booked.";
/** The same on board, where My Trips only opens once the wifi is paid for. */
export const DO_NOT_PAY_AGAIN_ON_BOARD = "We don't know yet whether your payment went through. Please don't pay again: we keep checking.";

/** For what the airline has booked although it has charged only a part of the price. */
export function halfPaidWords(isNewBooking: boolean, isOnBoard = false) {
  const what = isOnBoard ? 'wifi' : isNewBooking ? 'trip' : 'change';
  return (
    `${ApiErrors.ERROR_MAP[ApiErrorCode.NotPaid]?.displayMessage}. Your ${what} is booked, but not fully paid for. ` +
    `You can pay the rest now${isOnBoard ? '' : ', or later from My Trips'}.`
  );
}

/** For travellers who have gone on to something else before the outcome of their payment was known. */
export const LATER_PAID = 'Your earlier payment went through. My Trips shows what is booked.';
export const LATER_HELD = 'Your earlier trip is on hold, and not paid yet. My Trips shows by when you have to pay.';
export const LATER_UNPAID = "Your earlier payment didn't go through. Please check My Trips before you try again.";

/** What to tell travellers about the extras of a purchase that was cut off. Empty if there is nothing open about them. */
export function extrasWords(purchase?: PurchaseRecord): string[] {
  const words: string[] = [];
  const missing = extrasThatAre(['chosen', 'refused'], purchase);
  const unclear = extrasThatAre(['ordered'], purchase);
  if (missing.length) {
    const them = missing.length > 1 ? 'them' : 'it';
    words.push(`Your flight is booked, but not the ${missing.join(' or ')} that you chose with it. Nothing was charged for ${them}.`);
  }
  if (unclear.length) {
    words.push(`Your flight is booked. Please check your email to see whether your ${unclear.join(' or ')} was bought, too.`);
  }
  return words;
}

/** What to tell travellers about a flight that they pay for later, because nothing else is booked. Empty if they chose nothing else. */
export function heldWords(
  purchase?: PurchaseRecord,
  { appliedPoints, appliedFlightCredits }: Partial<Pick<Press, 'appliedPoints' | 'appliedFlightCredits'>> = {},
): string[] {
  const extras = extrasThatAre(['chosen'], purchase);
  const rewards = [appliedPoints && LOYALTY_REWARD_NAME, appliedFlightCredits && 'flight credits'].filter(Boolean);
  const missing = [
    ...(extras.length ? [`The ${extras.join(' and ')} that you chose with it ${extras.length > 1 ? "aren't" : "isn't"} booked.`] : []),
    ...(rewards.length ? [`Your ${rewards.join(' and ')} weren't used.`] : []),
  ];
  return missing.length ? [['Your flight is on hold.', ...missing].join(' ')] : [];
}

export const REWARDS_CHANGED = 'Your points or flight credits have changed. Please check your total.';
export const PREMIUM_CHANGED = 'Your trip protection has changed, and nothing was charged. Please check your total.';

/** Pay doesn't open the login by itself, because guests would lose the card that they have typed. */
export const unappliedCodeWords = (code: string, isSignedIn: boolean) =>
  isSignedIn
    ? `Promo code ${code} isn’t applied yet. Apply it or clear the field before you pay.`
    : `Promo code ${code} needs a login. Apply it to log in, or clear the field to pay without it.`;

/** The flight can be paid for without the room. */
export const roomUncheckedWords = (hotel = 'your hotel') =>
  `We couldn't check the price of your room at ${hotel}, and nothing was charged. Please try again, or remove the hotel.`;

/** The payment itself went through. */
export const CARD_NOT_SAVED = "Your card couldn't be saved. You can add it under Payment Methods.";

/** The catalogue's texts for these codes say too little to somebody who is paying. */
const OWN_WORDS: Partial<Record<string, string>> = {
  [BookingStatus.DuplicateBooking]:
    'You already have a booking for this flight. Please try changing your origin/destination or fly on different dates.',
  [ApiErrorCode.PassesNotRevoked]: 'There was an error with this cancellation. Please chat with customer service for help.',
  [ApiErrorCode.PaymentDeclined]:
    'Oops! Looks like your payment didn’t go through. Double-check your details and give it another go, or try a different payment method.',
};

/**
 * Whether the payment page at `url` tells the traveller itself how to go on. If somebody else has changed the trip, it finds out first
 * whether they have also bought the wifi, or checked everybody in.
 */
export function isToldByPage(code: string, url: string): boolean {
  if (code === ApiErrorCode.BookingChanged) return isOnBoard(url) || flowOf(url) === Flows.CheckIn;
  return code === ApiErrorCode.FareSoldOut;
}

/** Codes of the services that sell. Other refusals, such as that of a token, tell a traveller nothing about the payment. */
const ABOUT_BOOKING = /^(B|P|NV)\d+$/;

/**
 * How to tell the traveller about a refused payment: in our own words, or with the catalogue's text for a code. Undefined if the page does
 * it.
 */
export function failureWords(code: string, isNewBooking: boolean, url: string): { words: string } | { catalogued: string } | undefined {
  if (isToldByPage(code, url)) return undefined;
  // The catalogue's text for a change is about flights.
  if (isOnBoard(url) && code === ApiErrorCode.IdentityTokenRefused) return { words: TRY_AGAIN };
  const words = code === ApiErrorCode.BookingChanged && changesBookedTrip(url) ? OUTDATED_AND_UNPAID : OWN_WORDS[code];
  if (words) return { words };
  const isKnown = ABOUT_BOOKING.test(code) && !!ApiErrors.ERROR_MAP[code];
  return { catalogued: isKnown ? code : isNewBooking ? ApiErrorCode.BookingFailed : ApiErrorCode.ChangeFailed };
}
