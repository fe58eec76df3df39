import { leadToMistake } from './lead-to-mistake';

it.each([
  ['focuses the invalid field', 0, undefined, 'code'],
  ['keeps the focus where it is if the traveller goes to another field before the page scrolls', 50, 'number', 'number'],
  ['keeps the focus where it is if the traveller goes to another field while the page scrolls', 300, 'number', 'number'],
])('%s', (_, millis, goesTo, expected) => {
  vi.useFakeTimers();
  document.body.innerHTML = '<input id="number" /><input id="code" /><button id="pay">Pay</button>';
  const at = (id: string) => document.getElementById(id)!;
  at('code').scrollIntoView = vi.fn();
  at('pay').focus();
  leadToMistake(() => at('code'), 'instant');
  vi.advanceTimersByTime(millis);
  if (goesTo) at(goesTo).focus();
  vi.advanceTimersByTime(1000);
  expect(document.activeElement?.id).toBe(expected);
  vi.useRealTimers();
});
