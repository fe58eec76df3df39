/** Parts of addresses that nobody reads mail under: the account service's stand-in, and those that Apple makes up to hide the real one. */
export const GENERATED_EMAILS: readonly string[] = ['no-email@tavroairways.example', '@privaterelay.appleid.com'];
