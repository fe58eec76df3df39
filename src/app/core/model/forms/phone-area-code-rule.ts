import { isValidPhoneNumber } from 'libphonenumber-js';
import { normalizePhoneNumber } from './contact-rules';
import { fieldRule } from './field-rule';

/** Asks whether the number exists in its country's plan. Apart from the other rules, since the plans of all countries weigh 25 kB. */
export const phoneNumberAreaCode = fieldRule('phoneNumberAreaCode', (text) => {
  const number = normalizePhoneNumber(text);
  return number.startsWith('+') && !isValidPhoneNumber(number, 'US');
});
