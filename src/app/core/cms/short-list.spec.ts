/*
 * Holds `shortListToHtml` to what the Markdown library draws for plain lists, and to undefined for
 * other texts.
 */
import { MarkdownPipe } from './markdown-pipe';
import { shortListToHtml } from './short-list';

/** The HTML as a page contains it. */
function drawn(html: string) {
  // Reading the HTML back from an element evens out spellings that look the same on a page, such
  // as an escaped and a plain apostrophe.
  const page = document.createElement('div');
  page.innerHTML = html;
  return page.innerHTML.replace(/\n/g, '');
}

it.each([
  '- Free checked bag\n- Priority boarding',
  '* ![A bag](https://images.example.com/a1_b/bag-icon.svg) **Free** checked bag\n* Don’t pay $40, it’s 50% off: today',
  "- The airline's “best”, (2) bags\n",
])('converts a list as the Markdown library would: %j', (text) => {
  expect(drawn(shortListToHtml(text)!)).toBe(drawn(new MarkdownPipe().transform(text)));
});

// Even the empty text is refused: its one line is no list item.
it.each([
  'A sentence',
  '- One\n\n- Two',
  '- One\n  - Two',
  '- [Terms](https://example.com)',
  '- See https://example.com',
  '- 1. One',
  '- # One',
  '- <b>One</b>',
  '- *One*',
  '- One &amp; two',
  '- ![Bad](javascript:alert)',
  '',
])('leaves everything else to the library: %j', (text) => {
  expect(shortListToHtml(text)).toBeUndefined();
});
