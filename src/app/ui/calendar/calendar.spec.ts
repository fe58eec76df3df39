/*
 * Tests `weeksOf` on its own in several time zones, then drives both calendars through the DOM.
 * `show` mounts either calendar with limits from June 3, 2027 to June 3, 2028 and returns helpers
 * that click, press keys or set the value, plus arrays that collect the two outputs. Days are
 * found by their accessible names, so those names are tested along the way. A pick alone never
 * changes the value here; a test has to call `choose` for that.
 */
import type { Type } from '@angular/core';
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Calendar } from './calendar';
import type { DayPicker } from './day-picker';
import { ScrollingCalendar } from './scrolling-calendar';
import { weeksOf } from './weeks-of';

it.each([
  { zone: 'America/New_York', first: '2027-03-01', weeks: 5, before: ['2027-02-28'], after: ['2027-04-01', '2027-04-02', '2027-04-03'] },
  { zone: 'Asia/Tokyo', first: '2027-02-01', weeks: 5, before: ['2027-01-31'], after: ['2027-03-01', '2027-03-06'] },
  // Havana's clocks go forward at midnight, so March 14 begins at one o'clock.
  { zone: 'America/Havana', first: '2027-03-01', weeks: 5, before: ['2027-02-28'], after: ['2027-04-01'] },
  { zone: 'Europe/Berlin', first: '2027-05-01', weeks: 6, before: ['2027-04-25', '2027-04-30'], after: ['2027-06-05'] },
])('puts every day of the month beginning on $first under its weekday in $zone', ({ zone, first, weeks, before, after }) => {
  // Must come before the call: `weeksOf` places days in UTC but counts the weeks with dayjs, which
  // reads the local zone.
  vi.stubEnv('TZ', zone);
  const own = weeksOf(first).flat();
  // Day 0 is the last day of the month before. The month "03" is April for `Date.UTC`, which
  // counts from 0, so March gives 31.
  const length = new Date(Date.UTC(+first.slice(0, 4), +first.slice(5, 7), 0)).getUTCDate();
  expect(own.map(({ date }) => date)).toEqual(Array.from({ length }, (_, i) => `${first.slice(0, 8)}${`${i + 1}`.padStart(2, '0')}`));

  const all = weeksOf(first, true);
  // May 2027 begins on a Saturday, so 6 leading days plus 31 need six rows, from April 25 to June
  // 5.
  expect(all).toHaveLength(weeks);
  for (const week of all) expect(week.map(({ date }) => new Date(`${date}T00:00:00Z`).getUTCDay())).toEqual([0, 1, 2, 3, 4, 5, 6]);
  expect(all.flat().map(({ date }) => date)).toEqual(expect.arrayContaining([...before, ...after]));
});

async function show(type: Type<DayPicker>, firstValue: (string | null)[] = []) {
  const value = signal(firstValue);
  const picked: string[] = [];
  const pages: string[] = [];
  const fixture = TestBed.createComponent(type, {
    bindings: [
      inputBinding('min', () => '2027-06-03'),
      inputBinding('max', () => '2028-06-03'),
      inputBinding('value', value),
      inputBinding('endNames', () => ['depart date', 'return date']),
      inputBinding('isUnavailable', () => (date: string) => date === '2027-06-20'),
      outputBinding<string>('dayPicked', (day) => picked.push(day)),
      outputBinding<{ first: string; last: string }>('pageChanged', ({ first, last }) => pages.push(`${first} ${last}`)),
    ],
  });
  // Only elements in the document can take focus, and `press` relies on `document.activeElement`.
  const root = document.body.appendChild(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  // Matches the start of the name, because the year and notes such as "depart date" follow. Gives
  // null for a day that isn't drawn.
  const day = (name: string) => root.querySelector<HTMLButtonElement>(`[aria-label^="${name}"]`);
  const press = async (...keys: string[]) => {
    for (const key of keys) {
      // Looks up the focused element anew for each key, so a sequence of keys follows the focus
      // from day to day.
      document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
      await fixture.whenStable();
    }
    return document.activeElement?.getAttribute('aria-label');
  };
  const turn = async (to: string) => {
    root.querySelector<HTMLElement>(`[aria-label="${to} month"]`)!.click();
    await fixture.whenStable();
  };
  const choose = async (...days: string[]) => {
    value.set(days);
    await fixture.whenStable();
  };
  const tabStops = () => [...root.querySelectorAll('[data-date] [tabindex="0"]')].map((each) => each.getAttribute('aria-label'));
  return { root, picked, pages, day, press, turn, choose, tabStops };
}

it('reports the picked day, even if it looks unavailable, but ignores days outside its limits', async () => {
  const { picked, day } = await show(Calendar);
  for (const name of ['Wednesday, June 2', 'Thursday, June 3', 'Sunday, June 20']) day(name)!.click();
  expect(picked).toEqual(['2027-06-03', '2027-06-20']);
  expect(day('Sunday, June 20')!.getAttribute('aria-label')).toBe('Sunday, June 20, 2027, unavailable');
});

it('names both ends of a range and marks the days between them, even across two months', async () => {
  const { root, day, turn, choose } = await show(Calendar, ['2027-06-28', '2027-07-02']);
  const between = () => [...root.querySelectorAll<HTMLElement>('.between')].map((each) => each.dataset['date']);
  expect(day('Monday, June 28')!.getAttribute('aria-label')).toBe('Monday, June 28, 2027, depart date');
  // June sees the July end only as a value later than every date, which still places June 29 and
  // 30 inside the range.
  expect(between()).toEqual(['2027-06-29', '2027-06-30']);
  await turn('Next');
  expect(day('Friday, July 2')!.getAttribute('aria-pressed')).toBe('true');
  expect(between()).toEqual(['2027-07-01']);

  // With equal ends the range has no start, end or middle to mark, but the day carries both names.
  await choose('2027-07-02', '2027-07-02');
  expect(day('Friday, July 2')!.getAttribute('aria-label')).toBe('Friday, July 2, 2027, depart date, return date');
  expect(between()).toEqual([]);
});

it('goes to a chosen day that is out of sight, and reports each month that it shows', async () => {
  const { pages, day, turn, choose } = await show(Calendar, ['2027-06-10']);
  await turn('Next');
  // July is already shown, so this choice neither turns the page nor adds an entry to `pages`.
  await choose('2027-07-15');
  await turn('Next');
  await choose('2028-02-29');
  expect(day('Tuesday, February 29')).not.toBeNull();
  // June is missing because the month shown at the start isn't reported.
  expect(pages).toEqual(['2027-07-01 2027-07-31', '2027-08-01 2027-08-31', '2028-02-01 2028-02-29']);
});

it.each([Calendar, ScrollingCalendar])('has one tab stop, and the arrow keys reach the whole year from there', async (type) => {
  const { press, day, tabStops } = await show(type, ['2027-06-30', null]);
  expect(tabStops()).toEqual(['Wednesday, June 30, 2027, depart date']);
  day('Wednesday, June 30')!.focus();
  expect(await press('ArrowRight')).toBe('Thursday, July 1, 2027');
  // July 1 plus a week is July 8, and Home goes back to the Sunday of that week.
  expect(await press('ArrowDown', 'Home')).toBe('Sunday, July 4, 2027');
  // August 4, then Saturday, August 7, then one day back.
  expect(await press('PageDown', 'End', 'ArrowLeft')).toBe('Friday, August 6, 2027');
  expect(tabStops()).toEqual(['Friday, August 6, 2027']);
  // From August 6 the third PageUp would reach May 6, so it stops at `min`, and ArrowUp stays
  // there.
  expect(await press('PageUp', 'PageUp', 'PageUp', 'ArrowUp'), 'no day before the first').toBe('Thursday, June 3, 2027');
});

it.each([Calendar, ScrollingCalendar])('moves on by a week for each key press, however quickly the next key follows', async (type) => {
  const { press, day, picked } = await show(type, ['2027-06-24']);
  day('Thursday, June 24')!.focus();
  // Not awaited on purpose: the key is handled and the focus moved before `press` first waits, so
  // the second key starts from July 1 and the click lands on July 8.
  void press('ArrowDown');
  const focused = press('ArrowDown');
  (document.activeElement as HTMLElement).click();
  expect(picked).toEqual(['2027-07-08']);
  expect(await focused).toBe('Thursday, July 8, 2027');
});

it('draws the chosen month first, and the rest of the year soon after', async () => {
  const { root } = await show(ScrollingCalendar, ['2027-12-24']);
  const drawn = () => [...root.querySelectorAll('ui-calendar-month')].map((month) => month.getAttribute('aria-label'));
  expect(drawn()[0]).toBe('December 2027');
  // Both Junes count, and each month has its heading even before its days are drawn.
  expect(root.querySelectorAll('h3')).toHaveLength(13);
  // December is at index 6 of 0 to 12, so all months are drawn once the reach has grown to 6.
  await vi.waitFor(() => expect(drawn()).toHaveLength(13));
  expect(drawn()[0]).toBe('June 2027');
});
