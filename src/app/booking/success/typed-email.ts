import { readSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';

/** Where the traveller wants to be written to, as it was typed beside the guests. */
export function typedEmail(): string | undefined {
  const contact = readSession<{ emails?: { address?: string }[] }>(StorageKey.PrimaryContact);
  return contact?.emails?.[0]?.address ?? readSession<{ email?: string }>(StorageKey.ContactForm)?.email;
}
