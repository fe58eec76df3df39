/*
 * Checks that Markdown pictures gain a scheme, while links, bare addresses and complete URLs stay
 * as they are.
 */
import { fixMarkdownImageUrls } from './fix-markdown-image-urls';

it.each([
  ['![bag](//images/bag.svg) free', '![bag](https://images/bag.svg) free'],
  ['![a](images/a.svg)![a](images/a.svg)', '![a](https://images/a.svg)![a](https://images/a.svg)'],
  ['![a](https://images/a.svg) ![b](http://images/b.svg)', '![a](https://images/a.svg) ![b](http://images/b.svg)'],
  ['![a [1]](//images/a.svg)', '![a [1]](https://images/a.svg)'],
  ['[terms](//terms) and //images/a.svg', '[terms](//terms) and //images/a.svg'],
])('makes the picture URLs in %s absolute', (text, expected) => {
  // `amount` is no text and `absent` isn't in the entry, so both must be skipped; `other` isn't
  // named and keeps its addresses.
  const entry: Record<string, unknown> = { text, other: text, amount: 5 };
  expect(fixMarkdownImageUrls(['text', 'amount', 'absent'], entry)).toEqual({ text: expected, other: text, amount: 5 });
  expect(entry['text']).toBe(text);
});
