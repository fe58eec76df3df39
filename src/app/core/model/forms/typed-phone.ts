import { normalizePhoneNumber } from './contact-rules';
import { digitsOf } from './field-rule';

/** A phone number in a form. The phone input formats it, and finds the calling code if it isn't separate. */
export interface TypedPhone {
  /** Digits only. */
  countryCallingCode: string;
  /** As people write it in that country. */
  nationalNumber: string;
}

/** Reads a number from a service: "+1 2015550123", all in one piece, or without a calling code. */
export function typedPhone(phone: string | null | undefined): TypedPhone {
  const [, countryCallingCode, nationalNumber] = /^\+(\d{1,3}) +(.+)$/.exec(phone?.trim() ?? '') ?? [];
  if (countryCallingCode && nationalNumber) return { countryCallingCode, nationalNumber };
  const whole = normalizePhoneNumber(phone) || '+1';
  return whole.startsWith('+1')
    ? { countryCallingCode: '1', nationalNumber: whole.slice(2) }
    : { countryCallingCode: '', nationalNumber: whole };
}

/** The number with "+", the calling code and a blank before it; `null` without a number. */
export function phoneText({ countryCallingCode, nationalNumber }: TypedPhone) {
  if (!digitsOf(nationalNumber)) return null;
  const code = digitsOf(countryCallingCode);
  return code ? `+${code} ${nationalNumber.trim()}` : nationalNumber.trim();
}

/** The digits of calling code and number in one piece; `null` without a number. */
export const phoneDigits = (phone: TypedPhone) => digitsOf(phoneText(phone)) || null;

/**
 * The number to send from a form that was filled with a stored one, which stays as it is unless the traveller has changed it. Without "+", a
 * number from abroad may have ten digits, and the form takes it for one of the United States.
 */
export function phoneToSend(typed: TypedPhone, stored: string | null | undefined) {
  // Compares digits only, because the phone field formats the number it was given.
  const isStored = !!stored && phoneDigits(typed) === phoneDigits(typedPhone(stored));
  return isStored ? stored : phoneText(typed);
}
