/** For every refusal that nobody has better words for. */
export const MSG_UNABLE_TO_CHECKIN = 'Sorry, unable to check in at this time. Please try again later.';
