import { isOtherBirthday, isOtherName, mismatchText } from './passport-checks';
import { passportCalls, passportDocument, passportValues } from './passport-writes';

it.each([
  ['an unchanged typed passport', false, false, false, []],
  ['a scan that matches the stored passport', false, false, true, ['verify']],
  ['an unchanged verified passport', false, true, true, []],
  ['a verified passport, unlocked but not changed', false, true, false, []],
  ['a typed passport', true, false, false, ['write']],
  ['a scanned passport', true, false, true, ['write', 'verify']],
  ['a verified passport that the guest typed over', true, true, false, ['withdraw', 'write']],
  ['a verified passport that was scanned again', true, true, true, ['write']],
])('sends the airline the right requests for %s', (_, isChanged, isVerified, isLocked, calls) => {
  expect(passportCalls({ isChanged, isVerified, isLocked })).toEqual(calls);
});

it.each([
  ['Anna', { first: 'Anna', middle: '' }],
  [' Anna  Maria Luisa ', { first: 'Anna', middle: 'Maria Luisa' }],
])('keeps all given names but the first of "%s" as one middle name', (givenNames, name) => {
  const document = passportDocument({ ...passportValues(undefined), givenNames, surname: 'Sato' });
  expect(document.name).toEqual({ ...name, last: 'Sato' });
  expect(passportValues(document).givenNames).toBe(givenNames.replaceAll(/\s+/g, ' ').trim());
});

it.each(['ab1234567', 'AB1234567 ', 'AB 123 4567'])('gives the airline the passport number %s as it is printed', (number) => {
  expect(passportDocument({ ...passportValues(undefined), number }).number).toBe('AB1234567');
});

it.each([
  ['ANNA MARIA', 'SATO', 'Anna', 'Sato', false],
  ['ANNA MARIA', 'SATO', 'Anne', 'Sato', true],
  ['Annabel', 'Sato', 'Anna', 'Sato', true],
  ['JOSE', 'OBRIEN MUNOZ', 'José', 'O’Brien-Muñoz', false],
  ['', 'Kim', '', 'Sato', true],
  ['', '', 'Anna', 'Sato', false],
  ['Anna', 'Sato', '', '', false],
])('compares %s %s with the booked %s %s', (givenNames, surname, first, last, isOther) => {
  expect(isOtherName(givenNames, surname, { first, last })).toBe(isOther);
});

describe.each(['America/Los_Angeles', 'Asia/Tokyo'])('in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each([
    ['03/14/1988', '1988-03-14T00:00:00Z', false],
    ['03/15/1988', '1988-03-14T00:00:00Z', true],
    ['02/30/1988', '1988-03-14', false],
    ['03/14/1988', null, false],
  ])('compares a birthday of %s with the booked %s', (typed, booked, isOther) => {
    expect(isOtherBirthday(typed, booked)).toBe(isOther);
  });
});

it('warns of both differences at once', () => {
  expect(mismatchText({ name: true, birthday: true })).toBe(
    "The name and date of birth entered don't match your booking. Make sure the information below matches your passport exactly.",
  );
  expect(mismatchText({ name: false, birthday: true })).toMatch(/^The date of birth on your passport doesn't match your booking\./);
});
