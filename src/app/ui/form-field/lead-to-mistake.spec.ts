/*
 * Checks that the focus goes to the mistake only if the traveller stays idle through both delays
 * of `leadToMistake`.
 */
import { leadToMistake } from './lead-to-mistake';

const at = (id: string) => document.getElementById(id) as HTMLInputElement;
const goToNumber = () => at('number').focus();
/**
 * The focus stays put here, so only the comparison of the field's text can notice it.
 */
const typeOn = () => (at('number').value += '7');

afterEach(() => (document.body.innerHTML = ''));

// The columns are title, field focused at the start, milliseconds until the action, action and
// field focused at the end. The scroll comes at 100 ms and the focus at 500 ms, so 50 falls before
// both and 300 between them.
it.each<[string, string, number, () => unknown, string]>([
  ['focuses the invalid field', 'pay', 0, () => undefined, 'code'],
  ['keeps the focus where it is if the traveller goes to another field before the page scrolls', 'pay', 50, goToNumber, 'number'],
  ['keeps the focus where it is if the traveller goes to another field while the page scrolls', 'pay', 300, goToNumber, 'number'],
  ['keeps the focus where it is if the traveller types on before the page scrolls', 'number', 50, typeOn, 'number'],
  ['keeps the focus where it is if the traveller types on while the page scrolls', 'number', 300, typeOn, 'number'],
])('%s', (_, begun, millis, act, expected) => {
  // Has to come before `leadToMistake` sets its first timer.
  vi.useFakeTimers();
  document.body.innerHTML = '<input id="number" /><input id="code" /><button id="pay">Pay</button>';
  at('code').scrollIntoView = vi.fn();
  at(begun).focus();
  leadToMistake(() => at('code'), 'instant');
  vi.advanceTimersByTime(millis);
  act();
  vi.advanceTimersByTime(1000);
  expect(document.activeElement?.id).toBe(expected);
  vi.useRealTimers();
});
