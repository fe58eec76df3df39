import { resolveManipulatedRequest } from './resolve-manipulated-request';

it.each([
  ['at once', { headers: { Authorization: 'session' } }],
  ['later', Promise.resolve({ headers: { Authorization: 'session' } })],
])('takes what is given %s, and leaves out what is not', async (_, adaptation) => {
  expect(await resolveManipulatedRequest(adaptation)).toEqual({ updatedHeaders: { Authorization: 'session' } });
});
