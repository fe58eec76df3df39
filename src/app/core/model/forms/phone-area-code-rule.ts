import { isValidPhoneNumber } from 'libphonenumber-js';
import { normalizePhoneNumber } from './contact-rules';
import { fieldRule } from './field-rule';

/** Checks the number against its country's numbering plan. This rule has its own file because the plans of all countries add 25 kB. */
export const phoneNumberAreaCode = fieldRule('phoneNumberAreaCode', (text) => {
  const number = normalizePhoneNumber(text);
  return number.startsWith('+') && !isValidPhoneNumber(number, 'US');
});
