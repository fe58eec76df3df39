import { commitKey, hashNavToken } from './commit-key';

it.each([
  ['abc', '22ci'],
  [undefined, '0'],
  // Hashes to the only 32-bit number whose absolute value doesn't fit into 32 bits.
  ['polygenelubricants', 'zik0zk'],
])('hashes the token %s to %s', (token, hash) => {
  expect(hashNavToken(token)).toBe(hash);
});

it('identifies the session and the time without containing the token', () => {
  const token = 'eyJhbGciOiJIUzI1NiJ9.c2Vzc2lvbg';
  expect(commitKey('abc', 1000)).toBe('commit:22ci:1000');
  expect(commitKey(token, 1000)).not.toContain(token);
});
