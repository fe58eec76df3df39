/*
 * Checks the choice of tab around its exact limits. The first section disappears at 300 + 400 - 53
 * = 647, and a tap on the second one stops at 710 - 16 - 53 = 641, where the first would still
 * count as read without the tapped index.
 */
import { activeTab, targetOf } from './active-tab';

const place = { scrollOffset: -16, safeAreaTop: 0 };
// One below the other, with a gap of 10 pixels between the first two.
const sections = [
  { top: 300, height: 400 },
  { top: 710, height: 300 },
  { top: 1010, height: 200 },
];

it.each([
  ['at the top', 0, undefined, 0],
  ['before the first section', 100, undefined, 0],
  ['while its last line still shows below the strip', 646, undefined, 0],
  ['once its last line has disappeared', 647, undefined, 1],
  ['below all of them', 1157, undefined, -1],
  ['after a tap, even if the previous section ends below the strip', targetOf(sections[1]!, place), 1, 1],
  ['after a tap that stopped close to its target', targetOf(sections[1]!, place) - 4, 1, 1],
  ['after a tap that the end of the page cut short', 700, 2, 1],
])('marks the right section %s', (_, scroll, tapped, expected) => {
  expect(activeTab(scroll, sections, place, tapped)).toBe(expected);
});
