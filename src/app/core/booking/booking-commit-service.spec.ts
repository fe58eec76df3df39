/*
 * Follows `BookingCommitService` from the payment to the booking that is read after the commit.
 * The tests outside "while the commit has no answer" run against `TestAirline`: `start` sells a
 * trip and names the guests, `trouble` disturbs chosen requests, and the checks compare what the
 * traveller is told with what the airline was asked and has charged. The tests inside that block
 * have a `start` of their own, with a stubbed gateway, status and booking and a fake clock,
 * because there the second at which each request is sent matters.
 */
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { defer, EMPTY, firstValueFrom, map, NEVER, of, switchMap, tap, throwError, timer } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { nameGuests } from '../../../testing/name-guests';
import { sellTrip } from '../../../testing/sell-trip';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { ErrorService } from '../../platform/errors/error-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { BookingInitService } from '../api/booking-init-service';
import { errorCodeOf, failureOf, NO_ANSWER } from '../api/failure';
import { IdentityTokens } from '../api/identity-tokens';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaErrorService } from '../api/vexa-error-service';
import { provideConfig } from '../config/provide-config';
import { sandboxEnvironment } from '../config/sandbox-environment';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';
import { BookingBalanceService } from './booking-balance-service';
import { BookingCommitService } from './booking-commit-service';
import { BookingDataService } from './booking-data-service';
import { BookingGateway } from './booking-gateway';
import { CommitStatusService } from './commit-status-service';
import { PendingCommit } from './pending-commit';
import { TravelProService } from './travel-pro-service';

/** Starts on the payment page with a trip for two named guests. `patience` is how long to wait for a commit, in milliseconds. */
async function start(lastName = 'Kline', patience = 5000, providers: Provider[] = []) {
  const airline = new TestAirline();
  // Polls without a delay and every 20 milliseconds, so the tests can run on the real clock. It
  // has to be set before the first injection below, where services may read it.
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: patience,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  const pushTag = vi.fn();
  // The test's own `providers` come last, so they win over those of the airline for the same
  // token.
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: GoogleAnalyticsService, useValue: { pushTag } }, providers] });
  const store = TestBed.inject(StoreService);
  const { token } = await sellTrip();
  await nameGuests(lastName);
  // Read only after the trip is sold, when the store holds its price. Tests compare it with
  // `taken` to detect a missing or double charge.
  const { balanceDue } = store.snapshot().booking!.breakdown!;

  // Makes one attempt to pay the whole balance by card and commit. A second call is a second
  // attempt with the same amount, even if the first payment has already arrived. The account
  // number lets a test choose a card that the airline refuses.
  const pay = (account = '4111111111111111') => {
    const paymentFields = { ACCTNO: account };
    const payment = { paymentMethodCode: 'VI', amount: balanceDue, currencyCode: 'USD', installments: 1, paymentFields };
    return firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment]));
  };
  /** The result that the traveller would see: the booking's status, or the failure's code. */
  const outcome = (paid: ReturnType<typeof pay>) => paid.then(({ booking }) => booking?.info?.status, errorCodeOf);
  const count = async (operation: string) => (await airline.calls(operation)).length;
  /** The total that the airline has charged for the committed booking. */
  const taken = async () => {
    // Looks for a record locator in the session's booking first. Without one nothing was
    // committed, so the total is 0. Otherwise it reads the booking by its locator and adds up its
    // payments: a trip for 200 that was paid twice would give 400.
    const bookings = TestBed.inject(BookingDataService);
    await firstValueFrom(bookings.getBookingFromState());
    const { recordLocator } = store.snapshot().booking!;
    if (!recordLocator) return 0;
    const { data } = await firstValueFrom(bookings.getBooking({ recordLocator, lastName }));
    return data!.booking!.payments!.reduce((sum, { amounts }) => sum + amounts!.amount!, 0);
  };
  return { airline, store, token, balanceDue, pushTag, pay, outcome, count, taken };
}

// The rows without a trouble differ only in the last name, by which the test airline chooses how
// the commit goes. Whatever happens, each row has to end with one payment, one commit and the
// exact price charged.
it.each<[string, string, ...{ operation: string; [kind: string]: string | number | boolean }[]]>([
  ['the answer to the commit is lost', 'Kline', { operation: 'commitBookingV2', lost: true }],
  ['the commit takes a long time', 'Slow'],
  ['the status is not known at first', 'Hiccup'],
  ['a status request is answered with HTTP 503', 'Kline', { operation: 'bookingStatus', after: 1, status: 503 }],
  ['the answer to a status request is lost', 'Kline', { operation: 'bookingStatus', lost: true }],
  [
    'the booking cannot be read at first',
    'Kline',
    { operation: 'bookingRetrieve', lost: true },
    { operation: 'bookingRetrieve', status: 502 },
  ],
  ['the booking is not found at first', 'Kline', { operation: 'bookingRetrieve', code: 'nsk-server:BookingNotFound' }],
  [
    'the session ends before the booking is read',
    'Kline',
    { operation: 'bookingRetrieve', code: 'H2', times: 2 },
    { operation: 'auth/v1/token/anonymous', status: 503 },
  ],
])('books the trip and charges for it once when %s', async (_, lastName, ...troubles) => {
  const { airline, store, balanceDue, pay, outcome, count, taken } = await start(lastName);
  // Set up after `start`, so that selling the trip and naming the guests aren't disturbed.
  for (const trouble of troubles) await airline.trouble(trouble);
  const underWay: boolean[] = [];
  store.commitUnderWay.subscribe((each) => underWay.push(each));

  expect(await outcome(pay())).toBe('Confirmed');
  expect(store.bookingCommittedSubject.value).toBe(true);
  expect(store.bookingStatusSubject.value?.status).toBe('success');
  // The first `false` is the value at the time of subscribing. After it the flag may rise and fall
  // just once, so it must not drop between two tries to read the status or the booking.
  expect(underWay).toEqual([false, true, false]);
  expect(await taken()).toBe(balanceDue);
  expect([await count('addPayments'), await count('commitBookingV2')]).toEqual([1, 1]);
});

it.each([
  ['Fail', 'B2', 'fail'],
  ['Error', 'B3', 'error'],
  ['Forever', 'POLL_TIMEOUT', undefined],
  ['Duplicate', 'DuplicateBooking', 'fail'],
])('does not report the trip as booked when the commit ends in "%s"', async (lastName, told, status) => {
  // "Forever" never gets a final status, so it waits only 200 milliseconds for its timeout. For
  // the others, `undefined` selects the default of 5 seconds.
  const { store, pay, outcome, taken } = await start(lastName, lastName === 'Forever' ? 200 : undefined);
  expect(await outcome(pay())).toBe(told);
  expect(store.bookingCommittedSubject.value).toBe(false);
  expect(store.commitUnderWay.value).toBe(false);
  expect(store.bookingStatusSubject.value?.status).toBe(status);
  expect(await taken()).toBe(0);
});

it.each(['commitBookingV2', 'bookingRetrieve'])('books the trip even if the answer to "%s" never arrives', async (operation) => {
  const { airline, pay, outcome, count } = await start('Kline', 3000);
  // The answer would take 30 seconds, ten times the patience of 3 seconds. The test can pass only
  // if the service stops waiting for it and learns the result from another request, without
  // committing twice.
  await airline.trouble({ operation, late: 30_000 });
  expect(await outcome(pay())).toBe('Confirmed');
  expect(await count('commitBookingV2')).toBe(1);
});

it('does not wait forever to read the balance left by a previous attempt', async () => {
  const { airline, pay, outcome, count } = await start('Kline', 1500);
  // The payment reaches the airline although its answer is lost. The later attempts must therefore
  // find out what is still owed before they pay, and `addPayments` is called once in three
  // attempts.
  await airline.trouble({ operation: 'addPayments', lost: true });
  await airline.trouble({ operation: 'bookingFromState', late: 30_000 });
  expect(await outcome(pay())).toBe('B3');
  expect(await outcome(pay())).toBe('B3');
  expect(await outcome(pay())).toBe('Confirmed');
  expect(await count('addPayments')).toBe(1);
});

it('reads the booking again when the first answer after the commit contains errors instead', async () => {
  const { store, pay, outcome } = await start();
  const bookings = TestBed.inject(BookingDataService);
  // Keeps the real method before the spy takes its place. Taken afterwards, `read` would call the
  // mock, which would call `read` again without end.
  const read = bookings.retrieveBooking.bind(bookings);
  const answers = [of({ data: { booking: null }, errors: [{ message: 'busy' }] })];
  // `answers` holds a single answer with errors. The first subscription pops it, and later ones
  // find the list empty and read the real booking. `defer` makes this choice again at each
  // subscription, so it also works for a retry that subscribes again.
  vi.spyOn(bookings, 'retrieveBooking').mockImplementation((request) => defer(() => answers.pop() ?? read(request)));
  expect(await outcome(pay())).toBe('Confirmed');
  expect(store.snapshot().booking?.info?.status).toBe('Confirmed');
});

it('returns the record locator of a committed booking that cannot be read', async () => {
  const { airline, store, pay } = await start('Kline', 600);
  // A thousand failures outlast what can be tried in 600 milliseconds. The commit itself is known
  // to have succeeded, so `pay` still resolves, with the locator but without a booking.
  await airline.trouble({ operation: 'bookingRetrieve', status: 503, times: 1000 });
  const { recordLocator, booking } = await pay();
  expect(recordLocator).toMatch(/^[A-Z]{6}$/);
  expect(booking).toBeUndefined();
  expect([store.bookingCommittedSubject.value, store.commitUnderWay.value]).toEqual([true, false]);
});

it.each<[string, Observable<string | null> | undefined]>([
  ['expires', of(null)],
  ['cannot be renewed', throwError(() => failureOf({ code: 'U1' }))],
  ['is refused', undefined],
])('books without opening the login page when the login %s after the traveller presses Pay', async (_, renew) => {
  const loginUser = vi.fn(() => EMPTY);
  const identity = {
    currentAuth0Token: '',
    authTokenExpired: false,
    // In the row without `renew` the login service keeps returning the current token, and it is
    // the airline that refuses it, through the 'H1' set up below.
    getAuth0Token: () => renew ?? of(identity.currentAuth0Token),
    loginUser,
  };
  const { airline, store, pay, outcome } = await start('Kline', 5000, [{ provide: IdentityTokens, useValue: identity }]);
  const told: string[] = [];
  TestBed.inject(ErrorService).error$.subscribe(({ message }) => told.push(message));
  const { accessToken } = await airline.signIn();
  store.auth0TokenSubject.next((identity.currentAuth0Token = accessToken));
  store.authenticatedSubject.next(true);
  // Ties the expiry to the commit. The subscription first receives `false`, so the login is valid
  // until the traveller presses Pay and expires the moment the commit gets under way.
  if (renew) store.commitUnderWay.subscribe((underWay) => (identity.authTokenExpired = underWay));
  else await airline.trouble({ operation: 'bookingStatus', code: 'H1' });
  expect(await outcome(pay())).toBe('Confirmed');
  expect(loginUser).not.toHaveBeenCalled();
  expect(told).toEqual([]);
});

it('pays, commits and checks the status as the signed-in traveller', async () => {
  const { airline, store, pay, outcome } = await start();
  const { accessToken } = await airline.signIn();
  store.auth0TokenSubject.next(accessToken);
  store.authenticatedSubject.next(true);
  expect(await outcome(pay())).toBe('Confirmed');
  const sent = await Promise.all(['addPayments', 'commitBookingV2', 'bookingStatus'].map((operation) => airline.calls(operation)));
  // Payment and commit use the paths for signed-in travellers, while the status has the same path
  // for everybody and is told apart only by its header.
  expect(sent.map(([call]) => call!.url.replace(/.*\/(pci|gateway)\//, ''))).toEqual([
    'payment/graph/authenticated/addPayments',
    'booking/graph/authenticated/commitBookingV2',
    'booking/bookingStatus',
  ]);
  // A set with one element proves that the three requests carry the same token.
  expect(new Set(sent.map(([call]) => call!.headers['authorization']))).toEqual(new Set([`Bearer ${accessToken}`]));
});

it('does not commit a booking when its payment is refused', async () => {
  const { pushTag, pay, outcome, count } = await start();
  expect(await outcome(pay('4000000000000002'))).toBe('B37');
  expect(await count('commitBookingV2')).toBe(0);
  expect(pushTag).toHaveBeenCalledExactlyOnceWith({ event: 'tavro_error', error_type: 'payment_failed', error_details: 'B37' });
  // A refused payment leaves nothing behind that blocks another card in the same session.
  expect(await outcome(pay())).toBe('Confirmed');
});

it('does not buy a different trip that another tab has put into the session, even at the same price', async () => {
  const { store, pay, outcome, count } = await start();
  const { journeys, ...booking } = store.snapshot().booking!;
  // Changes only the copy in the store. The airline's session keeps the real journeys at the same
  // price, so only comparing the journeys can reveal the difference.
  store.bookingSubject.next({ ...booking, journeys: journeys.map((journey) => ({ ...journey, journeyKey: 'shown' })) });
  expect(await outcome(pay())).toBe('B36');
  expect(await count('commitBookingV2')).toBe(0);
});

it.each([
  ['the answer to the payment was lost', { operation: 'addPayments', lost: true }, 'B3'],
  ['the commit was refused', { operation: 'commitBookingV2', code: 'B36' }, 'B36'],
  ['the status of the successful commit was not available', { operation: 'bookingStatus', status: 503, times: 1000 }, 'POLL_TIMEOUT'],
  ['the commit never arrived', { operation: 'commitBookingV2', status: 503 }, 'POLL_TIMEOUT'],
])('pays only once when %s and the traveller tries again', async (_, trouble, told) => {
  const { airline, balanceDue, pay, outcome, count, taken } = await start('Kline', 1000);
  await airline.trouble(trouble);
  expect(await outcome(pay())).toBe(told);
  // The second attempt runs undisturbed. As the first payment had already arrived in each row, the
  // counter has to stay at 1 over both attempts.
  await airline.endTrouble();
  expect(await outcome(pay())).toBe('Confirmed');
  expect(await count('addPayments')).toBe(1);
  expect(await taken()).toBe(balanceDue);
});

// Dollars and points are settled separately. With 5 dollars due and 500 points too many, the
// payment covers the dollars and a refund returns the points. In the first row nothing is due, so
// the payment given isn't used at all.
it.each([
  [{ balanceDue: 0 }, 1, []],
  [{ balanceDue: -20 }, 0, ['addRefunds']],
  [{ balanceDue: 0, pointsBalanceDue: 500 }, 1, ['addPayments']],
  [{ balanceDue: 0, pointsBalanceDue: -500 }, 0, ['addRefunds']],
  [{ balanceDue: 5, pointsBalanceDue: -500 }, 1, ['addPayments', 'addRefunds']],
  [{ balanceDue: -40, pointsBalanceDue: 1300 }, 1, ['addPayments', 'addRefunds']],
])('settles the balance %j, given %i payments, by calling %j', async (breakdown, payments, operations) => {
  const done: string[] = [];
  // Notes the name on subscription, so an operation that was requested but never subscribed to
  // would be missing from `done`.
  const note = (operation: string) => () => defer(() => of(done.push(operation)));
  const balance = { addPayments: note('addPayments'), addRefunds: note('addRefunds') };
  // `TestBed` adds this to the configuration made in `start`. It has to come first, because
  // providers can't be configured any more once something was injected.
  TestBed.configureTestingModule({ providers: [{ provide: BookingBalanceService, useValue: balance }] });
  const { store } = await start();
  store.bookingSubject.next({ ...store.snapshot().booking!, breakdown });
  const payment = { paymentMethodCode: 'LP', amount: 500, currencyCode: 'USD', installments: 1, paymentFields: {} };
  await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed(Array(payments).fill(payment)));
  expect(done).toEqual(operations);
});

// Half a dollar is the largest balance that counts as settled: 0.5 is committed, 0.51 fails with
// 'B3'. In the last row the credit of 40 dollars doesn't make up for the 1300 points due.
it.each([
  ['commits', 0.5, 0, '', 1],
  ['does not commit', 0.51, 0, 'B3', 0],
  ['does not commit', -40, 1300, 'B3', 0],
])('%s a change with $%d and %i points due and no payment', async (_, balanceDue, pointsBalanceDue, code, commits) => {
  const { store, count } = await start();
  // A booked trip still lists its earlier payments.
  store.bookingSubject.next({ ...store.snapshot().booking!, breakdown: { balanceDue, pointsBalanceDue }, payments: [{ code: 'VI' }] });
  const committed = firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([]));
  expect(await committed.then(() => '', errorCodeOf)).toBe(code);
  expect(await count('commitBookingV2')).toBe(commits);
});

// The code can be the whole text or the `code` of a JSON object. Details without a code lead to
// 'B2'.
it.each([
  ['B36', 'B36'],
  ['{"code":"B13"}', 'B13'],
  ['The fare is gone.', 'B2'],
  ['', 'B2'],
])('reads the code of a failed commit from "%s"', async (details, code) => {
  const { pay, outcome } = await start();
  vi.spyOn(TestBed.inject(CommitStatusService), 'waitUntilBookingProcessed').mockReturnValue(of({ status: 'fail', details }));
  expect(await outcome(pay())).toBe(code);
});

describe('while the commit has no answer', () => {
  /** `answers` are the answers to the commit, in order. The status is final at the fifth request after the commit has arrived. */
  const start = (...answers: Observable<unknown>[]) => {
    vi.useFakeTimers();
    const [asked, sent, keys]: [number[], number[], string[]] = [[], [], []];
    const begin = Date.now();
    // Whole seconds since the start, the unit of the times in `asked` and `sent`.
    const now = () => Math.round((Date.now() - begin) / 1000);
    let hasArrived = false;
    const mutate = (_: unknown, { redisKey }: { redisKey: string }) =>
      defer(() => {
        sent.push(now());
        keys.push(redisKey);
        // This request is already in `sent`, so its index is the length minus one. When the list
        // runs out, the last answer is repeated.
        const answer$ = answers[sent.length - 1] ?? answers.at(-1)!;
        // Compares by identity: every observable except these two counts as a commit that arrived,
        // even `NEVER` or a new observable with the same failure. Once true, it stays true.
        hasArrived ||= answer$ !== DROPPED && answer$ !== soldOut$;
        return answer$;
      });
    // Before a commit has arrived, the request isn't noted and the answer is 'processing'.
    // Afterwards `push` returns the new length, so the fifth request gives 5 > 4 and 'success'.
    const graphQuery = () => of({ data: { bookingStatus: { status: hasArrived && asked.push(now()) > 4 ? 'success' : 'processing' } } });
    const booking = aBooking();
    const read = () => of({ data: { booking } });
    TestBed.configureTestingModule({
      providers: [
        provideConfig(sandboxEnvironment('https://airline')),
        { provide: BookingGateway, useValue: { mutate } },
        { provide: VexaApiService, useValue: { graphQuery } },
        { provide: GoogleAnalyticsService, useValue: {} },
        { provide: ErrorService, useValue: {} },
        { provide: BookingDataService, useValue: { getBookingFromState: read, peek: read } },
        { provide: TokenRefreshService, useValue: {} },
      ],
    });
    const store = TestBed.inject(StoreService);
    store.tokenSubject.next({ token: 'first', expires: '' });
    store.bookingSubject.next(booking);
    TestBed.inject(BookingInitService).initialize();
    let outcome = '';
    const service = TestBed.inject(BookingCommitService);
    const memo = { kind: 'payment' } as const;
    // `remember` makes the commit available as `PendingCommit.last`, from which some tests resume
    // it. Each test starts the commit itself with `follow`.
    const commit$ = service.commitBookingAndWaitUntilProcessed([], { sendReferral: false, remember: memo });
    // All followed observables write to the same `outcome`. It stays empty as long as there is
    // neither a result nor a failure.
    const follow = (work$: Observable<unknown>) =>
      work$.subscribe({ next: () => (outcome = 'booked'), error: (failure: unknown) => (outcome = errorCodeOf(failure)) });
    return { asked, sent, keys, service, store, now, follow, commit$, outcome: () => outcome };
  };
  // Lets 60 seconds pass and returns the number of different keys. One key for several requests
  // shows that the repeats were sent as the same commit.
  const whenAnswered = async (...answers: Observable<unknown>[]) => {
    const { asked, sent, keys, follow, commit$, outcome } = start(...answers);
    follow(commit$);
    await vi.advanceTimersByTimeAsync(60_000);
    return { asked, sent, keys: new Set(keys).size, outcome: outcome() };
  };
  const DROPPED = throwError(() => failureOf({ code: NO_ANSWER }));
  /** A refusal when no other request has arrived, so the status never becomes final. */
  const soldOut$ = throwError(() => failureOf({ code: 'B13' }));
  // Unlike `soldOut$`, this counts as arrived in `start`, so the status can still become final
  // after it.
  const refused$ = throwError(() => failureOf({ code: 'B36' }));

  it('starts checking the status after 15 seconds', async () => {
    // From 15 seconds on there is a request every 2 seconds, and the fifth, at 23 seconds, brings
    // the success.
    expect(await whenAnswered(NEVER)).toMatchObject({ asked: [15, 17, 19, 21, 23], sent: [0], outcome: 'booked' });
  });

  it('accepts a refusal that arrives late', async () => {
    const late$ = timer(18_000).pipe(switchMap(() => refused$));
    // The refusal arrives at 18 seconds, between the requests at 17 and 19. It ends the polling,
    // so the latter is never sent.
    expect(await whenAnswered(late$)).toMatchObject({ asked: [15, 17], outcome: 'B36' });
  });

  it('sends a commit that never arrived again, under the same key, until it arrives', async () => {
    expect(await whenAnswered(DROPPED, DROPPED, of({}))).toMatchObject({ sent: [0, 5, 10], keys: 1, outcome: 'booked' });
  });

  it('ignores the refusal of a repeated commit, because the first one may have been accepted', async () => {
    // Has the same failure as `DROPPED` but is another object, so `start` counts this commit as
    // arrived: only its answer was lost. The status can therefore still end in a success that
    // overrules the refusal at 5 seconds.
    const lost$ = throwError(() => failureOf({ code: NO_ANSWER }));
    expect(await whenAnswered(lost$, refused$)).toMatchObject({ sent: [0, 5], keys: 1, outcome: 'booked' });
  });

  it('sends a commit that was lost on a weak signal again, although it never failed', async () => {
    const { sent, follow, commit$, outcome } = start(NEVER, DROPPED, of({}));
    // Here the status depends on the number of commits sent, because `start` would already count
    // the first one, `NEVER`, as arrived.
    vi.spyOn(TestBed.inject(CommitStatusService), 'pollBookingStatus').mockImplementation(() =>
      of({ data: { bookingStatus: { status: sent.length > 2 ? 'success' : 'processing' } } }),
    );
    follow(commit$);
    await vi.advanceTimersByTimeAsync(60_000);
    // Without any answer the commit is repeated after 35 seconds. That repeat fails at once, so
    // the next one follows after the usual 5 seconds and arrives.
    expect([sent, outcome()]).toEqual([[0, 35, 40], 'booked']);
  });

  it('accepts the refusal of a repeated commit once the status of the first can no longer arrive', async () => {
    const { follow, commit$, outcome } = start(DROPPED, soldOut$);
    follow(commit$);
    // The first commit gets no answer and its repeat is refused. At 85 seconds the first could
    // still turn out to be booked, so nothing is reported yet. By 95 seconds that is ruled out and
    // the refusal counts.
    await vi.advanceTimersByTimeAsync(85_000);
    expect(outcome()).toBe('');
    await vi.advanceTimersByTimeAsync(10_000);
    expect(outcome()).toBe('B13');
  });

  it.each<[string, 'learnOutcome' | 'waitForStatus']>([
    ['after a reload', 'learnOutcome'],
    ['in the background', 'waitForStatus'],
  ])('also accepts the refusal of a repeated commit %s', async (_, ask) => {
    const { service, follow, commit$, outcome } = start(DROPPED, soldOut$);
    const first = follow(commit$);
    await vi.advanceTimersByTimeAsync(50_000);
    first.unsubscribe();
    // Resumes the remembered commit after 50 seconds. The checks again fall at 50 + 35 = 85 and at
    // 95 seconds, so the waiting time counts from the commit and doesn't start anew when it is
    // resumed.
    follow(service[ask](TestBed.inject(PendingCommit).last!));
    await vi.advanceTimersByTimeAsync(35_000);
    expect(outcome()).toBe('');
    await vi.advanceTimersByTimeAsync(10_000);
    expect(outcome()).toBe('B13');
  });

  const after = (seconds: number, answer$: Observable<unknown>) => timer(seconds * 1000).pipe(switchMap(() => answer$));
  // Replaces the polling with a status that depends only on the clock, whatever has arrived. With
  // `Infinity` it stays 'processing' for good, so only the answers to the commits can decide the
  // outcome.
  const statusFrom = (seconds: number, now: () => number) =>
    vi
      .spyOn(TestBed.inject(CommitStatusService), 'pollBookingStatus')
      .mockImplementation(() => of({ data: { bookingStatus: { status: now() < seconds ? 'processing' : 'success' } } }));

  // The second request is sent at 35 seconds because the first is still unanswered then. In the
  // second row the first is refused at 36 and the second accepted at 39 seconds. In the third the
  // second is refused at 35 and the first accepted at 38. Without a final status such a commit
  // ends in a timeout and not in a refusal, because one request was accepted. Only the last row,
  // with two refusals, ends in 'B36'.
  it.each<[string, Observable<unknown>[], number, string]>([
    ['refused after the second was accepted', [after(50, refused$), of({})], 60, 'booked'],
    ['refused before the second is accepted', [after(36, refused$), after(4, of({}))], 60, 'booked'],
    ['accepted after the second was refused', [after(38, of({})), refused$], Infinity, 'POLL_TIMEOUT'],
    ['accepted before the second is answered', [after(38, of({})), NEVER], Infinity, 'POLL_TIMEOUT'],
    ['refused like the second', [after(36, refused$), refused$], Infinity, 'B36'],
  ])('needs only one accepted request when the first is %s', async (_, answers, known, expected) => {
    const { follow, commit$, now, outcome } = start(...answers);
    statusFrom(known, now);
    follow(commit$);
    await vi.advanceTimersByTimeAsync(130_000);
    expect(outcome()).toBe(expected);
  });

  // The check is at 45 seconds. In the first two rows both requests are refused by 36 and 37
  // seconds. In the third, the request at 35 seconds has no answer, the one at 40 is refused and
  // the first is refused at 42. The unanswered one might have been accepted, so the outcome stays
  // open.
  it.each<[string, Observable<unknown>[], string]>([
    ['each request', [after(36, refused$), soldOut$], 'B13'],
    ['the first request while the second is on its way', [after(36, refused$), after(2, soldOut$)], 'B13'],
    ['all requests but one, which had no answer', [after(42, refused$), DROPPED, soldOut$], ''],
  ])('knows at once that the commit is refused only if the airline has refused %s', async (_, answers, expected) => {
    const { follow, commit$, now, outcome } = start(...answers);
    statusFrom(Infinity, now);
    follow(commit$);
    await vi.advanceTimersByTimeAsync(45_000);
    expect(outcome()).toBe(expected);
  });

  it.each<[string, 'learnOutcome' | 'waitForStatus']>([
    ['after a reload', 'learnOutcome'],
    ['in the background', 'waitForStatus'],
  ])('does not send an accepted commit again %s, because the airline could refuse it', async (_, ask) => {
    const { service, sent, follow, commit$, now, outcome } = start(of({}), refused$);
    // The success comes only at 150 seconds, 70 seconds after the commit is resumed at 80.
    statusFrom(150, now);
    const first = follow(commit$);
    await vi.advanceTimersByTimeAsync(80_000);
    first.unsubscribe();
    follow(service[ask](TestBed.inject(PendingCommit).last!));
    await vi.advanceTimersByTimeAsync(90_000);
    // `learnOutcome` gives up before the success at 150 seconds, while `waitForStatus` goes on and
    // finds it. A repeat would show as a second entry in `sent` and would get `refused$` as its
    // answer.
    expect([sent, outcome()]).toEqual([[0], ask === 'learnOutcome' ? 'POLL_TIMEOUT' : 'booked']);
  });

  it('does not take the commit for refused when the airline only refuses to show the booking after a reload', async () => {
    const { service, sent, follow, commit$, outcome } = start(DROPPED);
    const first = follow(commit$);
    await vi.advanceTimersByTimeAsync(1000);
    first.unsubscribe();
    // Now reading the booking fails with a code that could also refuse a commit. The code must not
    // be taken for an answer to the commit, and without the booking the commit isn't sent again
    // either.
    vi.spyOn(TestBed.inject(BookingDataService), 'peek').mockReturnValue(refused$);
    follow(service.learnOutcome(TestBed.inject(PendingCommit).last!));
    await vi.advanceTimersByTimeAsync(95_000);
    expect([sent, outcome()]).toEqual([[0], 'POLL_TIMEOUT']);
  });

  it('reports the status in the background only when no repeated commit is under way any more', async () => {
    const { service, store, follow, commit$ } = start(DROPPED, NEVER);
    const first = follow(commit$);
    await vi.advanceTimersByTimeAsync(1000);
    first.unsubscribe();
    // Reads the flag at the moment the status is reported. A look at the end of the test wouldn't
    // show whether the flag fell before or after the report.
    const underWay = vi.fn(() => store.commitUnderWay.value);
    follow(service.waitForStatus(TestBed.inject(PendingCommit).last!).pipe(tap(underWay)));
    await vi.advanceTimersByTimeAsync(6000);
    // The repeated commit is on its way 7 seconds after the start and never gets an answer, so the
    // flag is still set.
    expect(store.commitUnderWay.value).toBe(true);
    await vi.advanceTimersByTimeAsync(12_000);
    expect(underWay).toHaveReturnedWith(false);
  });

  it.each([
    ['unpaid if the bank has declined the card for a new trip since', '', 240, Infinity, Infinity, 240],
    ['unpaid if the bank has declined the card for a booked trip since', 'ABCDEF', 240, Infinity, Infinity, 240],
    ['paid if its record is 12 seconds behind', 'ABCDEF', 240, 12, Infinity, 0],
    ['neither paid nor unpaid if the connection is lost while its record is behind', 'ABCDEF', 240, 12, 8, undefined],
    ['neither paid nor unpaid if its record is 40 seconds behind and only lacks a change', 'ABCDEF', 0, 40, Infinity, undefined],
  ])('calls a committed trip %s', async (_, recordLocator, owedBefore, behind, online, balanceDue) => {
    const { store, service, now } = start(of({}));
    const paid = aBooking({ recordLocator, payments: [{ code: 'VI' }], breakdown: { balanceDue: 0, totalAmount: 240 } });
    // The record as it was before the commit. With nothing owed before, its total is 200 instead
    // of 240, so the missing change shows in the total but not in the balance.
    const before = { ...paid, payments: [], breakdown: { balanceDue: owedBefore, totalAmount: owedBefore || 200 } };
    store.bookingSubject.next(paid);
    let committedAt: number | undefined;
    const read = () => {
      // The age counts from the first reading. With `behind` at 12, readings return the old record
      // for 12 seconds and then the paid one. With `online` at 8, they fail after 8 seconds,
      // before the record has caught up.
      const age = now() - (committedAt ??= now());
      if (age > online) throw failureOf({ code: NO_ANSWER });
      return { data: { booking: age < behind ? before : paid } };
    };
    // When the record never catches up, each reading takes 4 seconds, so the trip has to be
    // recognized as unpaid even with slow answers.
    const getBookingFromState = () => timer(behind < Infinity ? 0 : 4000).pipe(map(read));
    // Changes the stub that `start` has provided. Its `peek` stays and returns the booking made
    // there.
    Object.assign(TestBed.inject(BookingDataService), { getBookingFromState, beginAnew: () => undefined });
    const result = firstValueFrom(service.commitBookingAndWaitUntilProcessed([], { sendReferral: false }));
    await vi.advanceTimersByTimeAsync(60_000);
    expect((await result).booking?.breakdown?.balanceDue).toBe(balanceDue);
  });

  it.each<[string, Observable<unknown>[], string | undefined]>([
    ['the last repeated commit had no answer', [...Array<typeof DROPPED>(5).fill(DROPPED), soldOut$, DROPPED], undefined],
    ['the refusal comes from a session that replaced the first', [DROPPED, soldOut$], 'second'],
  ])('does not know the outcome when %s', async (_, answers, token) => {
    const { store, follow, commit$, outcome } = start(...answers);
    follow(commit$);
    await vi.advanceTimersByTimeAsync(10_000);
    // From now on the repeats are refused in another session, which says nothing about the commit
    // sent in the first. In the other row the token stays, but the refusal is followed by repeats
    // without an answer, so the last word is missing.
    if (token) store.tokenSubject.next({ token, expires: '' });
    await vi.advanceTimersByTimeAsync(90_000);
    expect(outcome()).toBe('POLL_TIMEOUT');
  });
});

describe('when the session expires', () => {
  // The app treats a session as expired two minutes before the airline does.
  const countsAsOverIn = (milliseconds: number) => new Date(Date.now() + 120_000 + milliseconds).toISOString();

  it('still books in the old session while a commit is under way', async () => {
    const { airline, store, token, pay, outcome } = await start();
    await airline.trouble({ operation: 'addPayments', late: 150 });
    // The session counts as over after 50 milliseconds, while the answer to the payment takes 150.
    // The expiry thus falls in the middle of the work.
    store.tokenSubject.next({ token, expires: countsAsOverIn(50) });
    expect(await outcome(pay())).toBe('Confirmed');
    // The one call was made by `start`. A second would mean that the session was replaced during
    // the commit.
    expect(await airline.calls('auth/v1/token/anonymous')).toHaveLength(1);
  });

  it.each([
    ['before the payment', 'addPayments'],
    ['between payment and commit', 'commitBookingV2'],
  ])('charges nothing when the airline ended the session %s', async (_, operation) => {
    const { airline, store, pay, outcome, taken } = await start();
    // In the second row the payment has gone through before the session ends. Without a commit it
    // still must not lead to a charge.
    await airline.trouble({ operation, code: 'H2' });
    expect(await outcome(pay())).toBe('H2');
    expect(store.bookingCommittedSubject.value).toBe(false);
    expect(await taken()).toBe(0);
  });

  it('charges nothing in the session that replaces it', async () => {
    const { store, token, pay, outcome, count } = await start();
    // The session is already over by 1 millisecond when the traveller pays, so the attempt has to
    // stop before the commit.
    store.tokenSubject.next({ token, expires: countsAsOverIn(-1) });
    expect(await outcome(pay())).toBe('NV1');
    expect(store.bookingCommittedSubject.value).toBe(false);
    expect(await count('commitBookingV2')).toBe(0);
  });
});

it.each([
  ['valid and requested', 60_000, {}, { sid: 'click 7', externalReferralType: 'KAYAK' }],
  ['expired', -1, {}, null],
  ['not requested for a change', 60_000, { sendReferral: false }, null],
])('sends a referral only when it is valid and requested: %s', async (_, lifetime, options, sent) => {
  const { airline } = await start();
  const storage = TestBed.inject(StorageService);
  const expiry = new Date(Date.now() + lifetime).toISOString();
  const referral = { sid: 'click 7', externalReferralType: 'KAYAK', expiry };
  // `firstValueFrom` rejects when an observable completes without a value, so the default covers a
  // `setItem` that emits nothing.
  await firstValueFrom(storage.setItem(AppStorageKey.ExternalReferral, referral), { defaultValue: null });
  // Both flags are needed because the trip is unpaid and no payment is given: an open balance
  // would otherwise stop the commit.
  TestBed.inject(TravelProService).isTravelPro = true;
  TestBed.inject(TravelProService).travelProPayLater = true;

  await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([], options));
  const [commit] = await airline.calls('commitBookingV2');
  expect((commit!.body as { variables: { input: object } }).variables.input).toMatchObject({
    externalReferral: sent,
    notifyContacts: true,
  });
  // The referral is gone from the storage in all three cases, even when it wasn't sent, so a later
  // booking can't use it.
  expect(await firstValueFrom(storage.getItem(AppStorageKey.ExternalReferral))).toBeNull();
  // The agency pays later.
  expect(await airline.calls('addPayments')).toEqual([]);
});

it.each([
  ['reports a refused login again once the commit is over, because only another commit may follow', { code: 'H1' }, 'H1', 1],
  ['does not report it again after a success', { lost: true }, 'Confirmed', 0],
])('%s', async (_, kind, end, reports) => {
  const { airline, store, pay, outcome } = await start();
  const reported = vi.fn();
  // Keeps the state of the flag for each report, which tells reports made during the commit from
  // those made after it.
  TestBed.inject(VexaErrorService).auth0TokenError$.subscribe(() => void reported(store.commitUnderWay.value));
  await airline.trouble({ operation: 'commitBookingV2', ...kind });
  if (!reports) await airline.trouble({ operation: 'bookingStatus', code: 'H1' });
  expect(await outcome(pay())).toBe(end);
  // Counts only the reports made when no commit was under way. `waitFor` leaves time for a report
  // that comes shortly after the outcome.
  await vi.waitFor(() => expect(reported.mock.calls.filter(([isUnderWay]) => !isUnderWay)).toHaveLength(reports));
});
