import { stringifyPassenger } from './passenger-fingerprint';

const read = (fingerprint: string) => Buffer.from(fingerprint, 'base64url').toString();

it.each([
  [{ name: { first: 'Zoë', middle: 'Ann', last: 'Ng' }, info: { gender: 'Female', dateOfBirth: '1990-02-03' } }, 'Zoë Ann Ng 2 1990-02-03'],
  [{ name: { first: 'Li', last: 'Ng' }, info: { gender: 'XX' } }, 'Li Ng 0'],
  [{}, ''],
])('describes the guest %j', (guest, text) => {
  expect(read(stringifyPassenger({ passengerKey: 'a', ...guest }))).toBe(text);
});

it('is safe in a URL', () => {
  expect(stringifyPassenger({ passengerKey: 'a', name: { first: '>>>???' } })).toBe('Pj4-Pz8_');
});
