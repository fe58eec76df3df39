import { readDate } from '../../../core/model/time/calendar-day';
import type { ScannedPassport } from '../passport-scan-service';
import type { Likeness } from './read-signs';

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';
const DIGITS = '0123456789';
/** Fills spaces and missing values. */
const FILLER = '<';

/** The characters allowed at each place of the lower line: [first place, characters]. */
const LOWER_LINE: readonly (readonly [from: number, signs: string])[] = [
  [43, DIGITS],
  [42, DIGITS + FILLER],
  [28, LETTERS + DIGITS + FILLER],
  [27, DIGITS],
  [21, DIGITS],
  [20, 'FMX' + FILLER],
  [19, DIGITS],
  [13, DIGITS + FILLER],
  [10, LETTERS + FILLER],
  [9, DIGITS],
  [0, LETTERS + DIGITS + FILLER],
];

/** The characters allowed at a place. This rules out most mix-ups of O and 0, I and 1, S and 5. */
export const upperSigns = (place: number) => (place ? LETTERS + FILLER : LETTERS);
export const lowerSigns = (place: number) => LOWER_LINE.find(([from]) => place >= from)![1];

/** How well each character, and the lines on the whole, must match to be believed. */
const ALIKE = 0.55;
const ALIKE_ON_THE_WHOLE = 0.8;
/** Lines that match less than this are some other print. */
const SOMEWHAT_ALIKE = 0.6;
/** A character is doubtful when its runner-up matches nearly as well. */
const DOUBT = 0.03;

/** The places that each check digit covers, and its own place. The last digit covers the others together. */
const CHECKS: readonly (readonly [guarded: readonly (readonly [from: number, to: number])[], digit: number])[] = [
  [[[0, 9]], 9],
  [[[13, 19]], 19],
  [[[21, 27]], 27],
  [[[28, 42]], 42],
  [
    [
      [0, 10],
      [13, 20],
      [21, 43],
    ],
    43,
  ],
];

/** A passport, another kind of document, machine-readable lines that are too unclear to read, or other print. */
export type Reading = { is: 'passport'; passport: ScannedPassport } | { is: 'other document' } | { is: 'unclear' } | { is: 'print' };

/** Reads a passport from the two lines, if everything in them agrees. */
export function passportOf(upper: readonly Likeness[], lower: readonly Likeness[]): Reading {
  const all = [...upper, ...lower];
  const onTheWhole = all.reduce((sum, each) => sum + alikeOf(each), 0) / all.length;
  if (onTheWhole < SOMEWHAT_ALIKE) return { is: 'print' };
  const isAlike = onTheWhole >= ALIKE_ON_THE_WHOLE && all.every((each) => alikeOf(each) >= ALIKE);
  // The upper line has no check digit.
  if (!isAlike || upper.some((each) => isDoubtful(each))) return { is: 'unclear' };
  const names = upper.map(signOf).join('');
  if (!names.startsWith('P')) return { is: 'other document' };
  const facts = settled(lower);
  const passport = facts && read(names, facts);
  return passport ? { is: 'passport', passport } : { is: 'unclear' };
}

const signOf = (likeness: Likeness) => likeness[0]![0];
const alikeOf = (likeness: Likeness) => likeness[0]![1];
const isDoubtful = ([first, second]: Likeness) => !!second && first![1] - second[1] < DOUBT;

const valueOf = (sign: string) => (sign === FILLER ? 0 : parseInt(sign, 36));

/** The last digit of the sum of all characters, weighted 7, 3, 1, 7, 3, 1 … */
export const checkDigitOf = (signs: string) => String([...signs].reduce((sum, sign, i) => sum + valueOf(sign) * [7, 3, 1][i % 3]!, 0) % 10);

function agrees(line: string) {
  return CHECKS.every(([guarded, digit]) => {
    const signs = guarded.map(([from, to]) => line.slice(from, to)).join('');
    // If the optional number is missing, its check digit may be missing too.
    return checkDigitOf(signs) === line[digit] || (line[digit] === FILLER && !signs.replaceAll(FILLER, ''));
  });
}

/** The lower line as its check digits confirm it. Replaces a doubtful character by its runner-up if only that one fits. */
function settled(signs: readonly Likeness[]) {
  const line = signs.map(signOf).join('');
  const doubtful = [...signs.keys()].filter((place) => isDoubtful(signs[place]!));
  const others = doubtful.map((place) => line.slice(0, place) + signs[place]![1]![0] + line.slice(place + 1));
  // If both readings fit, as with G and 6, the check digits can't tell them apart.
  const confirmed = [line, ...others].filter(agrees);
  return confirmed.length === 1 ? confirmed[0] : undefined;
}

function read(names: string, facts: string): ScannedPassport | undefined {
  const [surname, givenNames] = names.slice(5).split('<<');
  const [born, expires] = [birthDateOf(facts.slice(13, 19)), dateOf(`20${facts.slice(21, 27)}`)];
  if (!expires || born === null) return undefined;
  return {
    givenNames: words(givenNames),
    surname: words(surname),
    gender: { M: 'Male', F: 'Female' }[facts[20]!],
    dateOfBirth: born,
    nationality: countryOf(facts.slice(10, 13)),
    number: words(facts.slice(0, 9)),
    expirationDate: expires,
    issuedBy: countryOf(names.slice(2, 5)),
  };
}

const words = (signs = '') => signs.replaceAll(FILLER, ' ').trim() || undefined;

/** German passports print one letter. */
const countryOf = (signs: string) => (signs === 'D<<' ? 'DEU' : words(signs));

/** MM/DD/YYYY; null for a date that doesn't exist. */
function dateOf(digits: string) {
  const date = `${digits.slice(4, 6)}/${digits.slice(6)}/${digits.slice(0, 4)}`;
  return isNaN(readDate(date).getTime()) ? null : date;
}

/** A birthday is never in the future. If any part of it is unknown, the guest fills it in. */
function birthDateOf(digits: string) {
  if (digits.includes(FILLER)) return undefined;
  const date = dateOf(`20${digits}`);
  return date && readDate(date) <= new Date() ? date : dateOf(`19${digits}`);
}
