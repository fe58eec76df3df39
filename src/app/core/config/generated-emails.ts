/** Parts of email addresses that nobody reads: the account service's placeholder, and those that Apple generates to hide the real one. */
export const GENERATED_EMAILS: readonly string[] = ['no-email@tavroairways.example', '@privaterelay.appleid.com'];
