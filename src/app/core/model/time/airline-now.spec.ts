import { airlineNow, compareClocks } from './airline-now';

const MINUTE = 60_000;

it.each([
  ['three hours fast', 180, 0],
  ['three hours slow', -180, 0],
  ['ten minutes fast', 10, 10],
])('tells the airline’s time on a phone whose clock is %s', (_, fast, left) => {
  const now = Date.parse('2027-03-01T12:00:00Z');
  vi.useFakeTimers({ toFake: ['Date'], now: now + fast * MINUTE });
  compareClocks(now);
  expect(airlineNow()).toBe(now + left * MINUTE);
  vi.setSystemTime(now + (fast + 5) * MINUTE);
  expect(airlineNow()).toBe(now + (left + 5) * MINUTE);
});

it('follows the phone’s clock again once that is right', () => {
  compareClocks(Date.now() + 60 * MINUTE);
  compareClocks(Date.now());
  expect(Math.abs(airlineNow() - Date.now())).toBeLessThan(MINUTE);
});
