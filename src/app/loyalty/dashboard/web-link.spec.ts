import { webLink } from './web-link';

it.each([
  ['https://cards.example/apply', 'https://cards.example/apply'],
  ['http://cards.example/apply', undefined],
  ['javascript:alert(1)', undefined],
  ['/apply', undefined],
  [null, undefined],
])('opens %s as %s', (address, opened) => {
  expect(webLink(address)).toBe(opened);
});
