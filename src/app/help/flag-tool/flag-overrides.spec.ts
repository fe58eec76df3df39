/*
 * Checks how flag overrides are turned into one text and back, and how such a text is told from an
 * ordinary id. The small table of definitions stands in for the flag service's answer, with a
 * default value for each type.
 */
import { getFeatureFlagLabel, getFlagType, isCustomId, readOverrides, writeOverrides } from './flag-overrides';

const definitions = {
  accertify: { defaultValue: false },
  'apple-pay': { defaultValue: 'old' },
  'apple-pay-web': { defaultValue: 'off' },
  'bags-redesign': { defaultValue: 0 },
  'overcapacity-values': { defaultValue: { low: 1 } },
  homebase: { defaultValue: null },
};

it.each([
  ['accertify', 'boolean'],
  ['never-defined', 'boolean'],
  ['apple-pay', 'string'],
  ['bags-redesign', 'number'],
  ['overcapacity-values', 'json'],
  ['homebase', 'json'],
])('recognises the type of the flag "%s": %s', (key, type) => {
  expect(getFlagType(definitions, key)).toBe(type);
});

// `apple-pay-web-new` also begins with `apple-pay-`. Trying the longest key first yields the value
// `new` for `apple-pay-web`, not `web-new` for `apple-pay`.
it('reads back what it has written, and assigns each value to the longest matching flag', () => {
  const chosen = { enabled: ['hotels-main', 'accertify'], included: ['apple-pay-web', 'apple-pay', 'bags-redesign'] };
  const values = { 'apple-pay-web': 'new', 'apple-pay': 'x-1', 'bags-redesign': 2 };
  const text = writeOverrides(chosen, values);
  expect(text).toBe('hotels-main|accertify|apple-pay-web-new|apple-pay-x-1|bags-redesign-2');
  expect(readOverrides(text, definitions)).toEqual({ ...chosen, values });
});

// The first entry is a flag that testers aren't offered, the second is no flag at all, and the
// third belongs to a JSON flag, whose values aren't read from text.
it('ignores text that matches no flag', () => {
  expect(readOverrides('waive-wifi-fee|k3x9|overcapacity-values-1|accertify', definitions)).toMatchObject({
    enabled: ['accertify'],
    included: [],
  });
});

it.each([
  ['k3x9f02lq1z', true],
  ['waive-wifi-fee', true],
  ['accertify', false],
  ['x|bags-redesign-2', false],
])('recognises "%s" as an id without flags: %s', (text, isOwn) => {
  expect(isCustomId(text)).toBe(isOwn);
});

it("converts a flag's key to words", () => {
  expect(getFeatureFlagLabel('gladly-mobile-ai-search')).toBe('Gladly Mobile Ai Search');
});
