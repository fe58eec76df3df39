import { readSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';

/** The contact's e-mail address as entered for the new trip. */
export function typedEmail(): string | undefined {
  const contact = readSession<{ emails?: { address?: string }[] }>(StorageKey.PrimaryContact);
  return contact?.emails?.[0]?.address ?? readSession<{ email?: string }>(StorageKey.ContactForm)?.email;
}
