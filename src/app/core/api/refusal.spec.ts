import { refusalIn } from './refusal';

const url = 'https://gateway/booking/x';

it.each([
  [
    'a code in a field of the data, with the catalogue’s text',
    { data: { other: null, sellTrip: { errorCode: 'NV2', errorMessage: 'gone', details: { key: 1 } } } },
    200,
    { code: 'NV2', message: 'Looks like your selected fare is no longer available. Try a new search.', details: { key: 1 } },
  ],
  ['an unknown code', { data: { x: { errorCode: 'X1', errorMessage: 'No seat' } } }, 200, { code: 'X1', message: 'No seat' }],
  ['only a message', { data: { x: { errorMessage: 'Bad number' } } }, 200, { code: 'MISSING VEXA ERROR CODE', message: 'Bad number' }],
  ['a code at the top', { error_code: 'X2', error_message: 'No' }, 200, { code: 'X2', message: 'No' }],
  ['a code in the list of errors', { errors: [{ code: 'H2', message: 'x' }] }, 401, { code: 'H2', message: 'Expired token error.' }],
  ['only a status', { error: 'Out of order' }, 500, { code: 500, message: 'Out of order' }],
  ['a status in the body', { status: 404 }, 200, { code: 404 }],
  ['no answer at all', new TypeError('Failed to fetch'), 0, { code: 0 }],
])('finds %s', (_, body, status, refusal) => {
  expect(refusalIn(body, status, url)).toEqual(refusal);
});

it.each([
  ['an answer without a body', null, 200],
  ['a field without a value', { data: { booking: null } }, 200],
  ['a refusal’s fields without values', { data: { x: { errorCode: null, errorMessage: '' } } }, 200],
  ['GraphQL errors without a code next to the data', { data: { x: {} }, errors: [{ message: 'half of it failed' }] }, 200],
  ['a status in words', { status: 'ok' }, 200],
  ["a code at the top in the benefits service's format", { errorCode: 'X1' }, 200],
  ['a list', [1, 2], 204],
])('accepts %s', (_, body, status) => {
  expect(refusalIn(body, status, url)).toBeUndefined();
});

it('keeps the own message of a booking look-up, whose codes mean something else in the catalogue', () => {
  const answer = { data: { lookupBooking: { errorCode: 'MT25', errorMessage: 'We found no such name.' } } };
  expect(refusalIn(answer, 200, 'https://gateway/my-trips/graph/public/lookupBooking')).toEqual({
    code: 'MT25',
    message: 'We found no such name.',
  });
});
