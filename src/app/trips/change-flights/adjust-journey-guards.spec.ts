import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { CanActivateFn } from '@angular/router';
import { provideRouter, Router, UrlTree } from '@angular/router';
import type { Observable } from 'rxjs';
import { NEVER, of, throwError } from 'rxjs';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { PendingCommit } from '../../core/booking/pending-commit';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { ErrorService } from '../../platform/errors/error-service';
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

/** `flags` is the change in hand, if any. `answer$` is the airline's answer when it is told about the committed change. */
function start(
  flags: readonly boolean[] | null | undefined,
  trip: object | null = null,
  { answer$ = of({}), isSold = true, resumes = false, isDone = false }: State = {},
) {
  const [resolve, redeemTravelWaiver, processError] = [vi.fn(() => answer$), vi.fn(() => answer$), vi.fn()];
  const config = flags === null ? null : { isAdjustingJourneyFlags: flags, getBookingRequest: { recordLocator: 'ABC123' } };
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
    const { queryParams } = TestBed.inject(Router).parseUrl(url);
    const answer = await TestBed.runInInjectionContext(() => guard({ queryParams } as never, { url } as never));
    return answer instanceof UrlTree ? answer.toString() : answer;
  };
  return { ask, resolve, redeemTravelWaiver, processError, adjusting };
}

it.each<[string, boolean[] | null | undefined, object | null, string, string | true, State?]>([
  ['to the list of trips without a change', null, null, Outbound, '/tabs/my-trips'],
  [
    'to the trip after a finished change',
    null,
    { recordLocator: 'ABC123', lastName: 'Sato' },
    Return,
    '/tabs/my-trips/trip/ABC123?lastName=Sato',
  ],
  [
    'to the trip also from the confirmation page',
    [true, false],
    { recordLocator: 'ABC123', lastName: 'Sato' },
    Outbound,
    '/tabs/my-trips/trip/ABC123?lastName=Sato',
    { isDone: true },
  ],
  ['to the confirmation page while that opens', [true, false], { isInHand: true }, Outbound, Success, { isDone: true }],
  ['nowhere while the traveller selects flights', undefined, null, SelectFlights, true],
  ['to the selection when a reload has lost it', undefined, null, Seats, SelectFlights],
  ['to the selection when the session has the booked flights again', [true, false], null, NewFlights, SelectFlights, { isSold: false }],
  [
    'nowhere after a reload when the session still has the new flights',
    [true, false],
    null,
    NewFlights,
    true,
    { isSold: false, resumes: true },
  ],
  ['nowhere before the new flights are sold', [true, false], null, Outbound, true, { isSold: false }],
  ['to the choice of the return flight when only that changes', [false, true], null, Outbound, Return],
  ['nowhere once the new flights are sold', [true, false], null, Seats, true],
])('the guard of the change pages leads %s', async (_, flags, trip, url, expected, state = {}) => {
  expect(await start(flags, trip, state).ask(adjustJourneyGuard, `${url}?flow=adjustJourney`)).toBe(expected);
});

it.each([null, [true, false]])('a link to the change of another trip leads to that trip when the change in hand is %j', async (flags) => {
  const { ask } = start(flags, { recordLocator: 'ABC123', lastName: 'Sato' });
  expect(await ask(adjustJourneyGuard, `${SelectFlights}?recordLocator=XYZ789`)).toBe('/tabs/my-trips/trip/XYZ789');
});

it('stays on the page after a reload during the commit, until its outcome is known', async () => {
  const { ask } = start(undefined);
  TestBed.inject(PendingCommit).keep(`commit:0:${Date.now()}`, {}, { kind: 'payment' });
  expect([await ask(adjustJourneyGuard, Payment), await ask(adjustJourneyGuard, NewFlights)]).toEqual([true, true]);
  TestBed.inject(PendingCommit).forget();
  expect(await ask(adjustJourneyGuard, NewFlights)).toBe(SelectFlights);
});

it.each([
  [NewFlights, [true, true], Outbound],
  [NewFlights, [false, true], true],
  [Outbound, [true, true], true],
])('coming from %s with changes of %j, the return flight’s page opens or leads to: %s', async (from, flags, expected) => {
  const { ask } = start(flags);
  await TestBed.inject(Router).navigateByUrl(from);
  expect(await ask(adjustJourneyReturnGuard, Return)).toBe(expected);
});

describe('the page that confirms a change', () => {
  const waiver = { travelWaiverId: 'storm', travelWaiverOptionTypeId: 'move' };
  const committed = { isInHand: true };
  const keep = () => {
    const settlement = { bookingKey: 'key', waiver, reason: SelfServableReason.Iroped, journeyKeys: ['out'] };
    TestBed.inject(ChangeSettlement).keep(settlement, 'ABC123', { movedFlags: [true], newJourneyKeys: [] });
  };

  it('opens after telling the airline once what the change has used up', async () => {
    const { ask, resolve, redeemTravelWaiver, adjusting } = start([true, false], committed);
    keep();
    expect([await ask(adjustJourneySuccessGuard, Success), await ask(adjustJourneySuccessGuard, Success)]).toEqual([true, true]);
    expect(adjusting.markDone).toHaveBeenCalled();
    expect(redeemTravelWaiver).toHaveBeenCalledExactlyOnceWith('key', waiver);
    const resolution = { bookingKey: 'key', choice: SelfServableChoice.FARE_OVERRIDE, journeyKey: 'out' };
    expect(resolve).toHaveBeenCalledExactlyOnceWith(SelfServableReason.Iroped, resolution);
  });

  it('uses nothing up when the traveller comes through the browser’s history and has only chosen other flights', async () => {
    const { ask, resolve, redeemTravelWaiver, adjusting } = start([true, false], { isInHand: false });
    keep();
    expect(await ask(adjustJourneySuccessGuard, Success)).toBe(true);
    for (const call of [resolve, redeemTravelWaiver, adjusting.markDone]) expect(call).not.toHaveBeenCalled();
  });

  it('opens even if the airline fails, and reports the failure', async () => {
    const { ask, processError } = start([true, false], committed, { answer$: throwError(() => new Error('503')) });
    keep();
    expect(await ask(adjustJourneySuccessGuard, Success)).toBe(true);
    expect(processError).toHaveBeenCalledTimes(2);
  });

  it('opens even if the airline never answers', async () => {
    vi.useFakeTimers();
    const { ask } = start([true, false], committed, { answer$: NEVER });
    keep();
    const opened = ask(adjustJourneySuccessGuard, Success);
    await vi.advanceTimersByTimeAsync(5000);
    expect(await opened).toBe(true);
    vi.useRealTimers();
  });
});
