/*
 * Runs one check on an adaptation given directly and through a promise.
 */
import { resolveManipulatedRequest } from './resolve-manipulated-request';

it.each([
  ['at once', { headers: { Authorization: 'session' } }],
  ['later', Promise.resolve({ headers: { Authorization: 'session' } })],
])('returns the fields given %s, and leaves out missing ones', async (_, adaptation) => {
  // `toEqual` ignores keys whose value is undefined, so the missing URL and content need no
  // mention here.
  expect(await resolveManipulatedRequest(adaptation)).toEqual({ updatedHeaders: { Authorization: 'session' } });
});
