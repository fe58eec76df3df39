import { activeTab, targetOf } from './active-tab';

const place = { scrollOffset: -16, safeAreaTop: 0 };
// One after the other, the second 10 pixels below the first.
const sections = [
  { top: 300, height: 400 },
  { top: 710, height: 300 },
  { top: 1010, height: 200 },
];

it.each([
  ['at the top', 0, undefined, 0],
  ['before the first section', 100, undefined, 0],
  ['as long as a line of it shows under the strip', 646, undefined, 0],
  ['from the next one on', 647, undefined, 1],
  ['below all of them', 1157, undefined, -1],
  ['after a tap, though the section before it ends below the strip', targetOf(sections[1]!, place), 1, 1],
  ['after a tap that came to rest nearly there', targetOf(sections[1]!, place) - 4, 1, 1],
  ['after a tap that the end of the page has stopped', 700, 2, 1],
])('marks the section that is read %s', (_, scroll, tapped, expected) => {
  expect(activeTab(scroll, sections, place, tapped)).toBe(expected);
});
