import { digitsOf, fieldRule } from './field-rule';

const EMAIL = /^[\w%&'+-]+(?:\.[\w%&'+-]+)*@(?:[A-Za-z0-9](?:[A-Za-z0-9-]*[A-Za-z0-9])?\.)+[A-Za-z0-9]{2}(?:[A-Za-z0-9-]*[A-Za-z0-9])?$/;

/** Phones add a space after the addresses that they suggest. What is sent must be trimmed. */
export const email = fieldRule('email', (text) => !EMAIL.test(text.trim()));
/** A number of the United States or Canada, with or without the 1 in front. */
export const phoneNumber = fieldRule('phoneNumber', (text) => ![10, 11].includes(digitsOf(text).length));
export const phoneNumberUS = fieldRule('phoneNumber', (text) => !/^1\d{10}$/.test(digitsOf(text)));

/** The number with "+" and the calling code in front; ten digits are a number of the United States or Canada. */
export function normalizePhoneNumber<T extends string | null | undefined>(value: T): T | string {
  if (!value) return value;
  const text = value.trim();
  if (text.startsWith('+')) return text;
  const digits = digitsOf(text);
  return digits && `+${digits.length === 10 ? '1' : ''}${digits}`;
}
