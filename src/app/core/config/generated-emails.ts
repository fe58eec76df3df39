import { environment } from '../../../environments/environment';

/** Parts of email addresses that nobody reads: the account service's placeholder, and those that Apple generates to hide the real one. */
export const GENERATED_EMAILS: readonly string[] = [environment.contacts.placeholderEmail, '@privaterelay.appleid.com'];
