/*
 * Checks that one code can be read from the many shapes in which a failure arrives, and that
 * failures reported already are recognised.
 */
import { errorCodeOf, errorEntryOf, failureOf, isNonReportableNetworkError } from './failure';

const told = { error: { errors: [{ code: 'NV2', message: 'The fare is gone.' }] }, report: false };
const ofAnotherService = { status: 503, message: 'Http failure response for https://x: 503', error: null, report: false };

// The code is expected as a string even where the answer has a number, so 503 becomes '503'. A
// status of 3 isn't an HTTP failure and gives an empty string, as does a failure without a code.
it.each([
  ['a failed stream', new Error(JSON.stringify(told)), 'NV2'],
  ['a failed stream with the prefix of the network layer', new Error(`Network error: ${JSON.stringify(told)}`), 'NV2'],
  ['an `error` next to the data', { data: null, error: told.error }, 'NV2'],
  ['the bare error of an answer', told.error, 'NV2'],
  ['an answer that names the code itself', { errorCode: 'U43', errorMessage: 'no' }, 'U43'],
  ['a service that refuses by itself', failureOf({ code: 'P0' }), 'P0'],
  ['an HTTP status', new Error(JSON.stringify({ error: { errors: [{ code: 503 }] } })), '503'],
  ['an HTTP failure of a service outside the gateway', new Error(JSON.stringify(ofAnotherService)), '503'],
  ["an answer whose own status isn't a failure", { status: 3 }, ''],
  ['a plain error', new Error('boom'), ''],
  ['nothing', undefined, ''],
])('reads the code of %s', (_, failure, code) => {
  expect(errorCodeOf(failure)).toBe(code);
});

it("keeps the text of an error that isn't JSON", () => {
  expect(errorEntryOf(new Error('boom')).message).toBe('boom');
});

// Only the first error carries `report: false`, inside its JSON text and behind a prefix.
// Everything else, even undefined, counts as not yet reported.
it.each([
  [new Error(`Network error: ${JSON.stringify(told)}`), true],
  [failureOf({ code: 'P0' }), false],
  [new Error('boom'), false],
  [undefined, false],
])('knows which failures have already been reported', (error, reported) => {
  expect(isNonReportableNetworkError(error)).toBe(reported);
});
