/** The message for every refusal that has no better one. */
export const MSG_UNABLE_TO_CHECKIN = 'Sorry, unable to check in at this time. Please try again later.';
