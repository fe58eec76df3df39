/** The message for every refusal that has no better one. */
export const MSG_UNABLE_TO_CHECKIN = 'Sorry, unable to check in at this time. Please try again later.';

/** For changes that are committed, and paid for if they cost anything, although the guests aren't checked in. */
export const MSG_SAVED_ONLY = 'Your changes are saved, but you aren’t checked in yet.';
