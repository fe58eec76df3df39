/*
 * Checks getRouteDates against a simulated airline, first when it answers and then when it keeps
 * failing.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { ScheduleDateService } from './schedule-date-service';

it('loads the days of both directions, and tries three times before it fails', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: airline.providers });
  const ask = () => firstValueFrom(TestBed.inject(ScheduleDateService).getRouteDates('BOS', 'DEN'));
  const { routes } = await ask();
  for (const direction of ['BOS-DEN', 'DEN-BOS']) expect(routes[direction]![0]).toMatch(/^\d{4}-\d\d-\d\d$/);

  await airline.trouble({ operation: 'v1/schedule/dates/BOS/DEN', status: 503, times: 3 });
  // RxJS waits with setInterval, so only the interval functions are faked and other timers keep
  // running.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  // The rejection is expected before time advances, so it is handled when it comes.
  const refused = expect(ask()).rejects.toThrow();
  const calls = await vi.waitFor(async () => {
    vi.advanceTimersByTime(1000);
    const all = await airline.calls();
    // One successful call, then a first try and two retries.
    expect(all).toHaveLength(4);
    return all;
  });
  await refused;
  expect(calls.map(({ headers }) => headers['authorization'])).toEqual(Array(4).fill(undefined));
});
