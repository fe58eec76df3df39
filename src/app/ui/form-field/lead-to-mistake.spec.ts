import { leadToMistake } from './lead-to-mistake';

it.each([
  ['leads to the field that is wrong', 0, undefined, 'code'],
  ['leaves whoever types elsewhere before the page has scrolled', 50, 'number', 'number'],
  ['leaves whoever types elsewhere while it scrolls', 300, 'number', 'number'],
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
