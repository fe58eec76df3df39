import { FormControl } from '@angular/forms';
import { cardExpirationValidators, getExpirationDate, isExpired } from './card-expiry';
import { maskCardNumber } from './card-masks';
import { CARD_NAME_VALIDATORS, displayCardName, readCardName } from './card-name';

it.each([
  ['XXXXXXXXXXXX1234', '****1234'],
  ['xxxx-xxxx-xxxx-1234', '*** 1234'],
  ['1234', '1234'],
  ['', ''],
])('shows the card number %s as %s', (number, shown) => {
  expect(maskCardNumber(number)).toBe(shown);
});

it.each([
  ['{"first":"Maya","middle":"","last":"Kim"}', 'Maya Kim', ['Maya', '', 'Kim']],
  ['{"first":"Mary","middle":"Ann Lee","last":"Jones"}', 'Mary Ann Lee Jones', ['Mary', 'Ann Lee', 'Jones']],
  ['Mary Ann Lee Jones ', 'Mary Ann Lee Jones ', ['Mary', 'Ann Lee', 'Jones']],
  ['Madonna', 'Madonna', ['', '', 'Madonna']],
  ['{"first":"Ma', '', ['', '', '']],
  [null, '', ['', '', '']],
])('reads the holder name %s', (stored, shown, parts) => {
  expect([displayCardName(stored), Object.values(readCardName(stored))]).toEqual([shown, parts]);
});

it.each([
  ['Maya Kim', null],
  [' Maya R Kim  ', null],
  ["Anne-Marie O'Neil", null],
  ['Maya', 'pattern'],
  ['Maya K1m', 'containsNoNumberOrSpecialChar'],
  ['Maya R. Kim', 'containsNoNumberOrSpecialChar'],
  ['', 'required'],
])('validates the typed name "%s"', (name, error) => {
  expect(Object.keys(new FormControl(name, CARD_NAME_VALIDATORS).errors ?? {})[0] ?? null).toBe(error);
});

it.each([
  ['08/27', '2027-08-31'],
  ['02/28', '2028-02-29'],
  ['2027-08-31', '2027-08-31'],
  ['', ''],
])('turns the typed month %s into %s', (typed, date) => {
  expect(getExpirationDate(typed)).toBe(date);
});

describe('an expiry date', () => {
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  it.each(['Asia/Tokyo', 'America/Los_Angeles'])('is valid until midnight in %s, whether stored or typed', (zone) => {
    vi.stubEnv('TZ', zone);
    const isGood = () => !isExpired('2027-08-31T00:00:00Z') && new FormControl('08/27', cardExpirationValidators()).valid;
    vi.setSystemTime(new Date(2027, 7, 31, 23, 59));
    expect(isGood()).toBe(true);
    vi.setSystemTime(new Date(2027, 8, 1));
    expect([isGood(), isExpired('2027-08-31')]).toEqual([false, true]);
    vi.unstubAllEnvs();
  });

  it('is optional: a card without one never expires', () => {
    expect([isExpired(''), isExpired(null)]).toEqual([false, false]);
  });
});
