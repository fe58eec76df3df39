/*
 * Runs the status polling on a fake clock with a stubbed API, and checks how many requests it
 * makes and when it gives up.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { firstValueFrom, NEVER, of, throwError } from 'rxjs';
import { errorCodeOf, failureOf, MISSING_CODE } from '../api/failure';
import { VexaApiService } from '../api/vexa-api-service';
import { provideConfig } from '../config/provide-config';
import { sandboxEnvironment } from '../config/sandbox-environment';
import { CommitStatusService } from './commit-status-service';

const processing = of({ data: { bookingStatus: { status: 'processing' } } });

// The number of requests is the duration divided by the interval, rounded down: 90,000 / 2000
// gives 45, the last after 44 intervals, at 88,000 ms. Without any answer, ticks during an open
// request are skipped: requests start at 0, 12,000 and 24,000 ms, and the last one times out at
// 34,000.
it.each<[string, [longest: number, interval: number], Observable<object>, number, number]>([
  ['asks every two seconds for a minute and a half', [90_000, 2000], processing, 45, 88_000],
  ['asks once without an interval', [90_000, 0], processing, 1, 0],
  ['does not ask when there is not enough time', [1000, 2000], processing, 0, 0],
  ['keeps asking when a refusal has no code', [90_000, 2000], throwError(() => failureOf({ code: MISSING_CODE })), 45, 88_000],
  ['asks again after ten seconds without an answer', [30_000, 3000], NEVER, 3, 34_000],
])('%s, and then gives up', async (_, [maxPollDurationMilliseconds, pollIntervalMilliseconds], answer, times, lasts) => {
  vi.useFakeTimers();
  const environment = sandboxEnvironment('https://airline');
  environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds,
  };
  const graphQuery = vi.fn(() => answer);
  TestBed.configureTestingModule({ providers: [provideConfig(environment), { provide: VexaApiService, useValue: { graphQuery } }] });
  const begin = Date.now();
  // The handler is attached before the clock moves, so it notes the time of the failure itself and
  // not the 120,000 ms reached afterwards.
  const end = firstValueFrom(TestBed.inject(CommitStatusService).waitUntilBookingProcessed('commit:0:1')).catch((error: unknown) => ({
    code: errorCodeOf(error),
    after: Date.now() - begin,
  }));
  await vi.advanceTimersByTimeAsync(120_000);
  expect(await end).toEqual({ code: 'POLL_TIMEOUT', after: lasts });
  expect(graphQuery).toHaveBeenCalledTimes(times);
});
