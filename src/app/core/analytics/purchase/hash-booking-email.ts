import type { Booking } from '../../model/booking/booking';

/** Brings different spellings of an email address to one form. Google ignores dots in its addresses. */
function normalize(address: string) {
  const plain = address.replace(/\s/g, '').toLowerCase();
  if (!/@(gmail|googlemail)\.com$/.test(plain)) return plain;
  const at = plain.indexOf('@');
  return plain.slice(0, at).replaceAll('.', '') + plain.slice(at);
}

/** Identifies the person who made a booking without revealing who it is; empty without an email address. */
export async function hashBookingEmail({ contacts }: Pick<Booking, 'contacts'>) {
  const address = contacts?.find(({ value }) => value.contactTypeCode === 'B')?.value.emailAddress;
  if (!address) return '';
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(normalize(address)));
  return [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}
