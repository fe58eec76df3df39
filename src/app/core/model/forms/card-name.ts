import { Validators } from '@angular/forms';
import { fieldRule } from './field-rule';
import { containsNoNumberOrSpecialCharacterValidator } from './name-rules';

/** A first name, optional middle names, and a last name. */
export const CARD_NAME_PATTERN = /^(?<first>\S+) (?:(?<middle>.*) )?(?<last>\S+) ?$/;

/** Ignores the blanks that phones add when they fill in a name. */
const cardHolderName = fieldRule('pattern', (text) => !CARD_NAME_PATTERN.test(text.trim()));

export const CARD_NAME_VALIDATORS = [Validators.required, cardHolderName, containsNoNumberOrSpecialCharacterValidator];

export interface CardHolderName {
  first: string;
  middle: string;
  last: string;
}

/** Reads the name stored with a card: JSON, or plain text for older cards. Damaged JSON gives empty parts. */
export function readCardName(accountName: string | null | undefined): CardHolderName {
  const text = accountName?.trim() ?? '';
  if (text.startsWith('{')) return readStoredName(text);
  const { first = '', middle = '', last = text } = CARD_NAME_PATTERN.exec(text)?.groups ?? {};
  return { first, middle, last };
}

/** The name as plain text. A name that isn't JSON is returned unchanged. */
export function displayCardName(accountName: string | null | undefined): string {
  if (!accountName?.startsWith('{')) return accountName ?? '';
  const { first, middle, last } = readStoredName(accountName);
  return [first, middle, last].filter(Boolean).join(' ');
}

function readStoredName(json: string): CardHolderName {
  let stored: Partial<Record<keyof CardHolderName, unknown>> = {};
  try {
    stored = JSON.parse(json) as typeof stored;
  } catch {
    // One damaged name must not break the list of cards.
  }
  const part = (name: keyof CardHolderName) => (typeof stored[name] === 'string' ? stored[name] : '');
  return { first: part('first'), middle: part('middle'), last: part('last') };
}
