import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { CanActivateFn } from '@angular/router';
import { provideRouter, Router, UrlTree } from '@angular/router';
import type { Observable } from 'rxjs';
import { NEVER, of, throwError } from 'rxjs';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { ErrorService } from '../../platform/errors/error-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { adjustJourneyGuard, adjustJourneyReturnGuard, adjustJourneySuccessGuard } from './adjust-journey-guards';
import { AdjustJourneyService } from './adjust-journey-service';
import { ChangeSettlement } from './change-settlement';
import { TravelWaiverApiService } from './travel-waiver-api-service';

const { SelectFlights, Outbound, Return, NewFlights, Seats, Payment, Success } = AdjustJourneyRoutes;

afterEach(() => sessionStorage.clear());

interface State {
  answer$?: Observable<object>;
  isSold?: boolean;
  /** Whether the session still has the new flights after a reload. */
  resumes?: boolean;
  isDone?: boolean;
}

/** The change that is in hand, if any, and the answers of the airline to what has become of it. */
function start(
  flags: readonly boolean[] | null | undefined,
  trip: object | null = null,
  { answer$ = of({}), isSold = true, resumes = false, isDone = false }: State = {},
) {
  const [resolve, redeemTravelWaiver, processError] = [vi.fn(() => answer$), vi.fn(() => answer$), vi.fn()];
  const config = flags === null ? null : { isAdjustingJourneyFlags: flags };
  const adjusting = {
    adjustJourneyConfig: signal(config),
    isSold: () => isSold,
    resume: () => of(resumes),
    isDone: () => isDone,
    markDone: vi.fn(),
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: AdjustJourneyService, useValue: adjusting },
      { provide: CommittedBooking, useValue: { trip } },
      { provide: SelfServeApiService, useValue: { resolve } },
      { provide: TravelWaiverApiService, useValue: { redeemTravelWaiver } },
      { provide: ErrorService, useValue: { processError } },
    ],
  });
  const ask = async (guard: CanActivateFn, url: string) => {
    const answer = await TestBed.runInInjectionContext(() => guard({} as never, { url } as never));
    return answer instanceof UrlTree ? answer.toString() : answer;
  };
  return { ask, resolve, redeemTravelWaiver, processError, adjusting };
}

it.each<[string, boolean[] | null | undefined, object | null, string, string | true, State?]>([
  ['to the trips without one', null, null, Outbound, '/tabs/my-trips'],
  [
    'to the trip whose change is done',
    null,
    { recordLocator: 'ABC123', lastName: 'Sato' },
    Return,
    '/tabs/my-trips/trip/ABC123?lastName=Sato',
  ],
  [
    'there also from the page that confirms it',
    [true, false],
    { recordLocator: 'ABC123', lastName: 'Sato' },
    Outbound,
    '/tabs/my-trips/trip/ABC123?lastName=Sato',
    { isDone: true },
  ],
  ['to that page while it opens', [true, false], { isInHand: true }, Outbound, Success, { isDone: true }],
  ['nowhere while flights are being chosen', undefined, null, SelectFlights, true],
  ['to that choice when a reload has lost it', undefined, null, Seats, SelectFlights],
  ['to that choice when the session has the booked flights again', [true, false], null, NewFlights, SelectFlights, { isSold: false }],
  [
    'nowhere after a reload when the session still has the new ones',
    [true, false],
    null,
    NewFlights,
    true,
    { isSold: false, resumes: true },
  ],
  ['nowhere while nothing is sold yet', [true, false], null, Outbound, true, { isSold: false }],
  ['to the way back where only that changes', [false, true], null, Outbound, Return],
  ['nowhere once they are', [true, false], null, Seats, true],
])('a page of a change of flights leads %s', async (_, flags, trip, url, expected, state = {}) => {
  expect(await start(flags, trip, state).ask(adjustJourneyGuard, `${url}?flow=adjustJourney`)).toBe(expected);
});

it('lets a payment that a reload has cut off learn how it went', async () => {
  writeSession(StorageKey.PendingCommit, { redisKey: 'sent' });
  const { ask } = start(undefined);
  expect([await ask(adjustJourneyGuard, Payment), await ask(adjustJourneyGuard, Seats)]).toEqual([true, SelectFlights]);
});

it.each([
  [NewFlights, [true, true], Outbound],
  [NewFlights, [false, true], true],
  [Outbound, [true, true], true],
])('from %s with changes of %j the way back is chosen again: %s', async (from, flags, expected) => {
  const { ask } = start(flags);
  await TestBed.inject(Router).navigateByUrl(from);
  expect(await ask(adjustJourneyReturnGuard, Return)).toBe(expected);
});

describe('the page that confirms a change', () => {
  const waiver = { travelWaiverId: 'storm', travelWaiverOptionTypeId: 'move' };
  const committed = { isInHand: true };
  const keep = () =>
    TestBed.inject(ChangeSettlement).keep({ bookingKey: 'key', waiver, reason: SelfServableReason.Iroped, journeyKeys: ['out'] });

  it('opens after the airline has heard once what the change uses up', async () => {
    const { ask, resolve, redeemTravelWaiver, adjusting } = start([true, false], committed);
    keep();
    expect([await ask(adjustJourneySuccessGuard, Success), await ask(adjustJourneySuccessGuard, Success)]).toEqual([true, true]);
    expect(adjusting.markDone).toHaveBeenCalled();
    expect(redeemTravelWaiver).toHaveBeenCalledExactlyOnceWith('key', waiver);
    const resolution = { bookingKey: 'key', choice: SelfServableChoice.FARE_OVERRIDE, journeyKey: 'out' };
    expect(resolve).toHaveBeenCalledExactlyOnceWith(SelfServableReason.Iroped, resolution);
  });

  it('uses nothing up for who comes by the browser’s history, with other flights only chosen', async () => {
    const { ask, resolve, redeemTravelWaiver, adjusting } = start([true, false], { isInHand: false });
    keep();
    expect(await ask(adjustJourneySuccessGuard, Success)).toBe(true);
    for (const call of [resolve, redeemTravelWaiver, adjusting.markDone]) expect(call).not.toHaveBeenCalled();
  });

  it('opens though the airline fails there, which is reported', async () => {
    const { ask, processError } = start([true, false], committed, { answer$: throwError(() => new Error('503')) });
    keep();
    expect(await ask(adjustJourneySuccessGuard, Success)).toBe(true);
    expect(processError).toHaveBeenCalledTimes(2);
  });

  it('opens though the airline never answers', async () => {
    vi.useFakeTimers();
    const { ask } = start([true, false], committed, { answer$: NEVER });
    keep();
    const opened = ask(adjustJourneySuccessGuard, Success);
    await vi.advanceTimersByTimeAsync(5000);
    expect(await opened).toBe(true);
    vi.useRealTimers();
  });
});
