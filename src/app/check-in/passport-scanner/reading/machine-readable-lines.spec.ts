/*
 * Checks how the two lines of a passport become data, using lines built with correct check digits
 * and, where needed, a second likely character. Together the cases set the limits of guessing: a
 * doubtful character is replaced only when check digits settle it, and otherwise the answer is
 * "unclear".
 */
import { checkDigitOf, passportOf } from './machine-readable-lines';
import type { Likeness } from './read-signs';

const names = 'P<UTOERIKSSON<<ANNA<MARIA<<<<<<<<<<<<<<<<<<<';

interface Facts {
  number?: string;
  country?: string;
  born?: string;
  sex?: string;
}

/** The lower line, with correct check digits. */
function factsOf({ number = 'L898902C3', country = 'UTO', born = '740812', sex = 'F' }: Facts = {}) {
  // Appends the check digit to its own field, so 740812 becomes 7408122.
  const guarded = (signs: string) => signs + checkDigitOf(signs);
  const [first, birthday, expiry, own] = [number, born, '320415', 'ZE184226B<<<<<'].map(guarded) as [string, string, string, string];
  // The last digit covers the number, both dates and the optional field, each with its own check
  // digit, but not the country or sex. The parts add up to 10 + 3 + 7 + 1 + 7 + 15 + 1 = 44
  // characters.
  return first + country + birthday + sex + expiry + own + checkDigitOf(first + birthday + expiry + own);
}

/** Characters as the camera saw them. In some places another one was almost as likely. */
const seen = (line: string, doubts: Record<number, string> = {}): Likeness[] =>
  [...line].map((sign, place) => [[sign, 0.93], ...(doubts[place] ? ([[doubts[place], 0.92]] as const) : [])]);

/**
 * Gives the passport, or the kind of reading when there is none, so a test can compare either
 * directly.
 */
const read = (facts: string, upper = names) => {
  const reading = passportOf(seen(upper), seen(facts));
  return reading.is === 'passport' ? reading.passport : reading.is;
};

it('computes the check digits of the standard’s own example', () => {
  expect(['L898902C3', '740812', '120415', 'ZE184226B<<<<<'].map(checkDigitOf)).toEqual(['6', '2', '9', '1']);
});

describe.each(['America/Los_Angeles', 'Asia/Tokyo'])('in %s', (zone) => {
  beforeEach(() => {
    // The zone comes first, because the date below is built from local time. One zone is behind
    // UTC and the other ahead, so a date that slips by a day shows up in one of them.
    vi.stubEnv('TZ', zone);
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 12) });
  });

  it.each([
    ['261224', '12/24/2026'],
    ['261225', '12/25/1926'],
    ['000229', '02/29/2000'],
    ['74<<<<', undefined],
  ])('reads a birthday of %s as %s', (born, dateOfBirth) => {
    // A birthday can't lie in the future. With today at 24 December 2026, 261224 is still 2026,
    // but 261225 would be tomorrow and so means 1926. An incomplete birthday is left out without
    // rejecting the passport.
    expect(read(factsOf({ born }))).toMatchObject({ surname: 'ERIKSSON', dateOfBirth });
  });
});

it.each([
  ['a German passport', { country: 'D<<' }, { nationality: 'DEU' }],
  ['a short passport number', { number: 'AB12345<<' }, { number: 'AB12345' }],
  ['a passport without a gender', { sex: '<' }, { gender: undefined }],
])('reads %s', (_, facts, expected) => {
  expect(read(factsOf(facts))).toMatchObject(expected);
});

it('rejects a date that doesn’t exist', () => {
  // The check digits are correct here, so only the calendar can reject 30 February.
  expect(read(factsOf({ born: '740230' }))).toBe('unclear');
});

it('replaces a doubtful character when only the alternative fits the check digits', () => {
  // The check digits still belong to the zero. The letter O counts as 24 with weight 1 at this
  // place, which moves the sum from 316 to 340 and the expected digit from 6 to 0.
  const misread = factsOf().replace('L898902', 'L8989O2');
  expect(passportOf(seen(names), seen(misread, { 5: '0' }))).toMatchObject({ passport: { number: 'L898902C3' } });
  // Without an alternative to try, the mismatch can't be repaired.
  expect(passportOf(seen(names), seen(misread))).toEqual({ is: 'unclear' });
});

it.each([
  ['in a name, which has no check digit', seen(names, { 5: 'F' }), seen(factsOf())],
  ['in the number, between characters with the same check value', seen(names), seen(factsOf({ number: 'L898902G3' }), { 7: '6' })],
])('waits for a better picture when a character is doubtful %s', (_, upper, lower) => {
  // G counts as 16 and 6 as 6. They differ by 10, so whatever the weight, the check digit is the
  // same and can't tell which was printed.
  expect(passportOf(upper, lower)).toEqual({ is: 'unclear' });
});
