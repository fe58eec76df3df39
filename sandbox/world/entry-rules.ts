/*
 * Looks up what a traveller must have ready on entering the country of a station. The rules are
 * built by small helpers, so that countries share wording and differ in names, links or months.
 * `concerns` is left to the caller: the lookup returns all rules of the country, unfiltered.
 */
import type { Person } from './booking';
import { stationOf } from './stations';

/** A country's requirement for entering it. */
export interface EntryRule {
  key: string | null;
  /** "Forms", "Visa", "Travel", "Passport" or "Health". */
  title: string;
  description: string;
  links?: string[];
  /** Which travellers it applies to. All of them when missing. */
  concerns?: (traveller: Person, isInfant: boolean) => boolean;
}

const form = (country: string, name: string): EntryRule => ({
  key: `${country}-form`,
  title: 'Forms',
  description: `Fill in the ${name} online within 72 hours before you land.\nKeep the confirmation at hand: it is asked for on arrival.`,
  links: [`https://entry.${country}.example/form`],
});

/**
 * Zero months stands for the length of the stay, so `passport(0)` and `passport(6)` differ in
 * their text but share a key.
 */
const passport = (months: number): EntryRule => ({
  key: 'passport-validity',
  title: 'Passport',
  description: months
    ? `Your passport must be valid for ${months} months after you arrive.`
    : 'Your passport must be valid for your whole stay.',
});

const onward: EntryRule = { key: 'onward', title: 'Travel', description: 'Be ready to show your ticket out of the country.' };

/** Nationalities that need no visa. */
const visaFree = ['US', 'CA', 'GB', 'DE', 'FR', 'ES', 'JP', 'AU'];
const visa = (country: string): EntryRule => ({
  key: `${country}-visa`,
  title: 'Visa',
  description: 'With your nationality you need a visa, or a residence permit of the United States.',
  links: [`https://visa.${country}.example`],
  // Without a known nationality the rule doesn't apply. "CA" is exempt, while "BR" is not.
  concerns: ({ nationality }) => !!nationality && !visaFree.includes(nationality),
});

const infantsPapers: EntryRule = {
  key: null,
  title: 'Forms',
  description: 'An infant who travels with one parent needs a form with the consent of the other.',
  concerns: (_, isInfant) => isInfant,
};

/** By country. There are no requirements for returning home. */
const rules: Partial<Record<string, EntryRule[]>> = {
  BS: [passport(0), onward],
  CR: [passport(0), onward, visa('cr')],
  DO: [form('do', 'electronic ticket'), passport(6)],
  JM: [form('jm', 'immigration card'), passport(0), onward],
  MX: [passport(0), visa('mx'), infantsPapers],
};

/**
 * Countries without an entry, the United States among them, give an empty list rather than
 * undefined.
 */
export const entryRulesAt = (station: string): readonly EntryRule[] => rules[stationOf(station).country] ?? [];
