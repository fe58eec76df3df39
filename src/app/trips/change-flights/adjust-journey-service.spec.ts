import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Observable } from 'rxjs';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../testing/commit-trip';
import { findJourney } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { MovedJourneys } from '../../booking/extras/pets/moved-journeys';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { errorCodeOf } from '../../core/api/failure';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import type { SentCommit } from '../../core/booking/pending-commit';
import { PendingCommit } from '../../core/booking/pending-commit';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import type { Designator } from '../../core/model/booking/booking';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import type { AvailabilityJourney } from '../../core/model/flights/availability';
import { BookingStatus } from '../../core/model/wire-enums';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { getAvailableSsrs } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { adjustJourneySuccessGuard } from './adjust-journey-guards';
import { AdjustJourneyService } from './adjust-journey-service';
import { FlightChangeCommit } from './flight-change-commit';

/** Expensive enough that the flight is sold as a new one instead of being moved. */
const DEAR = 2000;

const DAY = 86_400_000;
/** Whether there is room for the family. On the 13th of a month, fares sell out at the last moment. */
const isOnSale = ({ designator, fares }: AvailabilityJourney) =>
  !designator.departure.includes('-13T') && fares.every(({ details }) => details.every(({ availableCount }) => availableCount! >= 3));
const dayOf = (departure: string) => departure.slice(0, 'YYYY-MM-DD'.length);

const HANA = { email: 'hana@tavro.example', recordLocator: 'FAMILY', lastName: 'Sato' };
const GRACE = { email: 'grace@tavro.example', recordLocator: 'STORMY', lastName: 'Whitfield' };

const NORA = { email: 'nora@tavro.example', recordLocator: 'CARWTS', lastName: 'Lindqvist' };

async function becomeLate(airline: TestAirline) {
  await airline.setClock(Date.now());
  await signIn(airline, NORA.email);
}

const acceptDelay = () => {
  const bookingKey = Buffer.from(NORA.recordLocator).toString('hex');
  const resolution = { bookingKey, choice: SelfServableChoice.ACKNOWLEDGE };
  return firstValueFrom(TestBed.inject(SelfServeApiService).resolve(SelfServableReason.Delayed, resolution));
};

/** Signs in a member whose trip is about to be changed. */
async function start({ email, ...request } = HANA) {
  const airline = new TestAirline();
  pollQuickly(airline);
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([
        { path: 'tabs/my-trips/trip/adjust-journey/success', canActivate: [adjustJourneySuccessGuard], children: [] },
        { path: '**', children: [] },
      ]),
      provideIonicAngular(),
      new TestFlags().provider,
      { provide: AnalyticsService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
      { provide: PurchaseEvents, useValue: { sendCancellationEvent: vi.fn() } },
      { provide: OPEN_TRIP, useValue: vi.fn(() => Promise.resolve(true)) },
    ],
  });
  await signIn(airline, email);
  const service = TestBed.inject(AdjustJourneyService);
  const bookingKey = Buffer.from(request.recordLocator).toString('hex');
  const begin = () => firstValueFrom(service.beginAdjustJourney(request, bookingKey));
  const enter = (resetSession = true) => firstValueFrom(service.initializeService(resetSession));

  /** Chooses another flight for each of the given journeys, as the pages do. */
  const choose = async (ways: readonly number[], without = '') => {
    const { journeys } = service.committedBooking()!;
    const flags = journeys.map((_, i) => ways.includes(i));
    const found = await Promise.all(
      journeys.map(async ({ designator: { origin, destination, departure } }, i) => {
        const isOther = (each: AvailabilityJourney) =>
          Math.abs(Date.parse(each.designator.departure) - Date.parse(departure)) < 3 * DAY &&
          dayOf(each.designator.departure) !== dayOf(departure) &&
          isOnSale(each);
        return flags[i]
          ? findJourney({
              origin,
              destination,
              firstDay: Math.max(1, Math.floor((Date.parse(departure) - Date.now()) / DAY) - 2),
              fits: (each) => isOther(each) && each.journeyKey !== without,
            })
          : undefined;
      }),
    );
    service.setAdjustingJourneys(flags);
    service.setAdjustedJourneys(
      found,
      found.map(
        (journey) => journey && { fareKey: journey.fares.at(-1)!.fareAvailabilityKey, bundleCode: 'EZU', bundlePrice: 0, farePrice: DEAR },
      ),
    );
    return found.map((journey) => journey?.journeyKey);
  };
  const adjust = () => firstValueFrom(service.adjustJourneys());
  const inSession = () => service.stateBooking()!.journeys.map(({ journeyKey }) => journeyKey);
  const committed = async () => (await firstValueFrom(TestBed.inject(BookingDataService).readCommitted(request))).journeys;
  /** The requests since the last call that have changed the session. */
  let seen = 0;
  const writes = async () => {
    const all = await airline.calls();
    const names = ['bookingReset', 'bookingRetrieve', 'deleteJourneys', 'sellTripV2', 'sellBundleV2', 'moveTrip', 'addSsrs', 'removeSsrs'];
    return all
      .slice(seen, (seen = all.length))
      .map(({ operation }) => operation)
      .filter((operation) => names.includes(operation));
  };
  return { airline, told, request, bookingKey, service, begin, enter, choose, adjust, inSession, committed, writes };
}

/** Adds a wheelchair and a paid bag to the outbound flight, and pays. */
async function packAndPay(request: { recordLocator: string; lastName: string }) {
  const [bookings, ssrs] = [TestBed.inject(BookingDataService), TestBed.inject(SsrService)];
  const { data } = await firstValueFrom(bookings.retrieveBooking(request));
  const [guest] = getPassengerKeysFromBooking(data!.booking!);
  const offers = await firstValueFrom(ssrs.getSsrAvailability({ passengerKeys: [guest!] }));
  const journeyKeys = [data!.booking!.journeys[0]!.journeyKey];
  const wanted = getAvailableSsrs(offers.data!.ssrAvailability, {
    journeyKeys,
    ssrCodes: [SsrCode.CheckedBag1, SsrCode.WheelchairNoStairs],
  });
  await firstValueFrom(ssrs.addSsrs(wanted.map(({ passengersAvailability: [own] }) => ({ ssrKey: own!.value.ssrKey, count: 1 }))));
  await commitTrip();
}

const packed = (service: AdjustJourneyService) =>
  [
    ...new Set(
      getSsrs(service.stateBooking(), { journeyKeys: [service.stateBooking()!.journeys[0]!.journeyKey] }).map(({ ssrCode }) => ssrCode),
    ),
  ]
    .filter((code) => code !== (SsrCode.CarryOn as string))
    .sort();

it('replaces a flight with all its extras, also after another choice was discarded', async () => {
  const { airline, request, service, begin, enter, choose, adjust, inSession, writes } = await start();
  await packAndPay(request);
  await begin();
  const { booking } = await enter();
  const [, back] = booking.journeys.map(({ journeyKey }) => journeyKey);
  const [first] = await choose([0]);
  await writes();
  await adjust();
  expect(await writes()).toEqual(['deleteJourneys', 'sellTripV2', 'sellBundleV2', 'addSsrs']);
  expect([inSession(), packed(service)]).toEqual([
    [first, back],
    ['CB1', 'WCHS'],
  ]);
  expect(service.isSold()).toBe(true);

  await enter();
  expect(service.isSold()).toBe(false);
  const [second] = await choose([0], first);
  await adjust();
  expect([inSession(), packed(service)]).toEqual([
    [second, back],
    ['CB1', 'WCHS'],
  ]);
  expect([service.movedFlags(), service.getNewJourneys().map(({ journeyKey }) => journeyKey)]).toEqual([[false, false], [second]]);
  // The total matches the amount that the airline will charge.
  const { totalPriceDiff } = await firstValueFrom(service.fetchPaymentSummaryWithFallback());
  expect(totalPriceDiff * 3).toBeCloseTo(service.stateBooking()!.breakdown!.balanceDue, 2);
  await airline.trouble({ operation: `payment-summaries/${request.recordLocator}`, status: 503 });
  const own = await firstValueFrom(service.fetchPaymentSummaryWithFallback());
  expect([own.besides, own.totalPriceDiff.toFixed(2)]).toEqual([null, totalPriceDiff.toFixed(2)]);
});

it('continues after a reload if the session still has the new flights, and knows afterwards which ones they were', async () => {
  const { service, begin, enter, choose, adjust } = await start();
  await begin();
  await enter();
  const [chosen] = await choose([0]);
  await adjust();
  const total = await firstValueFrom(service.fetchPaymentSummaryWithFallback());
  const reload = (hasTrip = true) => {
    TestBed.inject(StoreService).bookingSubject.next(null);
    TestBed.inject(SessionService).hasBookingInState = hasTrip;
    return TestBed.runInInjectionContext(() => new AdjustJourneyService());
  };
  const reloaded = reload();
  expect([reloaded.isSold(), await firstValueFrom(reloaded.resume()), reloaded.isSold()]).toEqual([false, true, true]);
  expect(await firstValueFrom(reloaded.fetchPaymentSummaryWithFallback())).toEqual(total);
  reloaded.markDone();
  expect(reload().adjustJourneyConfig()).toMatchObject({ isDone: true, isExchange: false, sold: { newJourneyKeys: [chosen] } });

  expect(await firstValueFrom(reload(false).resume()), 'the session is another tab’s').toBe(false);
});

it('changes both flights one after the other', async () => {
  const { begin, enter, choose, adjust, inSession, writes } = await start();
  await begin();
  await enter();
  const chosen = await choose([0, 1]);
  await writes();
  await adjust();
  expect(inSession()).toEqual(chosen);
  expect((await writes()).filter((name) => name === 'deleteJourneys' || name === 'sellTripV2')).toEqual([
    'deleteJourneys',
    'sellTripV2',
    'deleteJourneys',
    'sellTripV2',
  ]);
});

it('changes the return flight first if the new outbound flight overlaps the old one', async () => {
  const { service, begin, enter, adjust, inSession } = await start();
  await begin();
  const { booking } = await enter();
  const [out, back] = booking.journeys.map(({ designator }) => designator) as [Designator, Designator];
  const inDays = (time: string) => Math.floor((Date.parse(time) - Date.now()) / DAY);
  const isLater = (each: AvailabilityJourney) => isOnSale(each) && each.designator.arrival >= back.departure;
  // The first such flight may leave the evening before.
  const firstDay = inDays(back.departure) - 1;
  const newOut = await findJourney({ origin: out.origin, destination: out.destination, firstDay, fits: isLater });
  const newBack = await findJourney({
    origin: back.origin,
    destination: back.destination,
    firstDay: inDays(back.departure) + 4,
    fits: isOnSale,
  });
  const journeys = [newOut, newBack];
  service.setAdjustingJourneys([true, true]);
  service.setAdjustedJourneys(
    journeys,
    journeys.map(({ fares }) => ({ fareKey: fares.at(-1)!.fareAvailabilityKey, bundleCode: 'EZU', bundlePrice: 0, farePrice: DEAR })),
  );
  await adjust();
  expect(inSession()).toEqual(journeys.map(({ journeyKey }) => journeyKey));
});

it('restores the booked flights after a failure half way', async () => {
  const { airline, begin, enter, choose, adjust, inSession, writes } = await start();
  await begin();
  const { booking } = await enter();
  await choose([0, 1]);
  await writes();
  await airline.trouble({ operation: 'sellTripV2', code: 'B13', after: 1 });
  const failure: unknown = await adjust().catch((error: unknown) => error);
  expect(errorCodeOf(failure)).toBe('B13');
  expect((await writes()).slice(-4)).toEqual(['deleteJourneys', 'sellTripV2', 'bookingReset', 'bookingRetrieve']);
  expect(inSession()).toEqual(booking.journeys.map(({ journeyKey }) => journeyKey));
});

it('has only the booked flights again when the traveller goes back while another one is being sold', async () => {
  const { begin, enter, choose, adjust, inSession } = await start();
  await begin();
  const { booking } = await enter();
  await choose([0]);
  const [sale] = await Promise.allSettled([adjust(), enter()]);
  // The sale emits nothing, so that no page opens.
  expect(sale.status).toBe('rejected');
  expect(inSession()).toEqual(booking.journeys.map(({ journeyKey }) => journeyKey));
});

it('can’t be continued once somebody else has changed the trip and it was opened anew', async () => {
  const { request, service, begin, enter, choose, adjust } = await start();
  await begin();
  await enter();
  await choose([0]);
  await adjust();
  await TestBed.inject(OutdatedTrip).openAnew(request);
  expect([service.adjustJourneyConfig(), service.committedBooking(), service.isSold()]).toEqual([null, null, false]);
});

it.each<[string, (service: AdjustJourneyService) => Observable<unknown>]>([
  ['selling a flight', (service) => service.adjustJourneys()],
  ['listing flights again', (service) => service.initializeService(true)],
])('opens the trip instead of %s when the booked one has been canceled since, because another one is free now', async (_, proceed) => {
  const { airline, told, service, begin, enter, choose } = await start({ ...HANA, recordLocator: 'GROUND' });
  // Creates the demo trips at today's time. The airline cancels this flight a day before it leaves.
  await airline.copyTrip('GROUND', 'Sato');
  await airline.setClock(Date.now() - DAY);
  await begin();
  await enter();
  await choose([0]);
  await airline.setClock(Date.now());
  await signIn(airline, HANA.email);
  await expect(firstValueFrom(proceed(service))).rejects.toThrow();
  expect(told).toEqual([expect.stringMatching(/^We're sorry, flight Q3\d+ to \w{3} won't leave\.$/)]);
  expect(TestBed.inject(OPEN_TRIP)).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'GROUND', lastName: 'Sato' });
  expect([await airline.calls('deleteJourneys'), service.adjustJourneyConfig()]).toEqual([[], null]);
});

it.each<[string, boolean, (airline: TestAirline) => Promise<unknown>]>([
  ['the booked one is hours late by now, so another one is free', true, becomeLate],
  ['the guests have accepted its delay elsewhere, so another one costs its price again', false, acceptDelay],
])('opens the trip instead of selling a flight when %s', async (_, isFreeNow, change) => {
  const { airline, told, service, begin, enter, choose, adjust } = await start(NORA);
  // Creates the demo trips at today's time. How late a flight is becomes known a day before it leaves.
  await airline.copyTrip(NORA.recordLocator, NORA.lastName);
  if (isFreeNow) await airline.setClock(Date.now() - DAY);
  await begin();
  await enter();
  expect(service.allowFareOverride()).toBe(!isFreeNow);
  await choose([0]);
  await change(airline);
  await expect(adjust()).rejects.toThrow();
  expect(told).toEqual([TRIP_CHANGED]);
  expect([await airline.calls('deleteJourneys'), service.adjustJourneyConfig()]).toEqual([[], null]);
  await begin();
  await enter();
  expect(service.allowFareOverride()).toBe(isFreeNow);
});

it('moves a flight free of charge with a waiver, and redeems the waiver once the change is committed', async () => {
  const { airline, told, bookingKey, service, begin, enter, choose, adjust, committed, writes } = await start(GRACE);
  await begin();
  // Without the waivers, the traveller can go on, but learns that the change may be free. A waiver that is already known stays.
  const waivers = { operation: `bookings/${bookingKey}/travel-waivers`, status: 500 };
  const known: boolean[][] = [];
  for (const times of [2, 1, 2]) {
    await airline.trouble({ ...waivers, times });
    await enter();
    known.push([service.allowFareOverride(), service.mayBeFree()]);
  }
  expect(known).toEqual([
    [false, true],
    [true, false],
    [true, false],
  ]);
  const [moved] = await choose([0]);
  await writes();
  await adjust();
  expect((await writes())[0]).toBe('moveTrip');
  // If the seat is taken on the new flight, its price is refunded.
  const { totalPriceDiff, besides } = await firstValueFrom(service.fetchPaymentSummaryWithFallback());
  expect([totalPriceDiff, service.priceDiffs(), service.exchangeFlags()]).toEqual([besides!.seats, [0, 0], [true, false]]);
  expect(service.hasLostSeats()).toBe(besides!.seats < 0);

  // A payment that was refused earlier isn't charged without asking.
  const store = TestBed.inject(StoreService);
  const booking = store.snapshot().booking!;
  store.bookingSubject.next({
    ...booking,
    payments: [...booking.payments!, { paymentKey: 'refused', code: 'VI', amounts: { amount: 60 } }],
  });
  expect(await firstValueFrom(TestBed.inject(FlightChangeCommit).commit())).toBe(true);
  expect([TestBed.inject(Router).url, await airline.calls('commitBookingV2')]).toEqual([
    `${AdjustJourneyRoutes.Payment}?flow=adjustJourney`,
    [],
  ]);
  store.bookingSubject.next(booking);

  // The guests are already on that flight with another booking, so nothing has changed.
  const duplicate = { ...booking, info: { status: BookingStatus.DuplicateBooking } };
  const send = vi.spyOn(TestBed.inject(BookingCommitService), 'commitBookingAndWaitUntilProcessed');
  send.mockReturnValueOnce(of({ booking: duplicate }));
  expect(await firstValueFrom(TestBed.inject(FlightChangeCommit).commit())).toBe(false);
  expect(told).toEqual(['Unable to adjust journey.']);

  await airline.trouble({ operation: `bookings/${bookingKey}/redeemed-travel-waivers`, status: 500 });
  expect(await firstValueFrom(TestBed.inject(FlightChangeCommit).commit())).toBe(true);
  expect(TestBed.inject(Router).url).toBe(AdjustJourneyRoutes.Success);
  expect((await committed())[0]!.journeyKey).toBe(moved);
});

it('knows on which flights the pets already have places, also after a reload, until the change is discarded', async () => {
  const { begin, enter, choose, adjust } = await start({ ...HANA, recordLocator: 'GROUND' });
  await begin();
  await enter();
  const [moved] = await choose([0]);
  await adjust();
  const { keys } = TestBed.inject(MovedJourneys);
  expect(keys()).toEqual([moved]);
  keys.set([]);
  const reloaded = TestBed.runInInjectionContext(() => new AdjustJourneyService());
  expect([await firstValueFrom(reloaded.resume()), keys()]).toEqual([true, [moved]]);
  await firstValueFrom(TestBed.inject(BookingResetService).resetBooking());
  expect(keys()).toEqual([]);
});

it('moves a flight that the airline has cancelled free of charge, and closes the case', async () => {
  const { airline, service, begin, enter, choose, adjust, committed } = await start({ ...HANA, recordLocator: 'GROUND' });
  await begin();
  await enter();
  const [moved] = await choose([0]);
  await adjust();
  expect([service.priceDiffs(), service.movedFlags()]).toEqual([[0], [true]]);
  expect(await firstValueFrom(TestBed.inject(FlightChangeCommit).commit())).toBe(true);
  expect((await committed()).map(({ journeyKey }) => journeyKey)).toEqual([moved]);
  const [resolution, ...others] = await airline.calls('selfResolveIropedFlight');
  expect(resolution!.body).toMatchObject({ variables: { input: { choice: 'FARE_OVERRIDE' } } });
  expect([others, airline.reports]).toEqual([[], []]);
});

describe('when a payment is confirmed late', () => {
  /** Sells another flight in place of the one that the airline has cancelled, which is free once. */
  const startWithFreeMove = async () => {
    const started = await start({ ...HANA, recordLocator: 'GROUND' });
    const sell = async () => {
      await started.begin();
      await started.enter();
      await started.choose([0]);
      await started.adjust();
    };
    /** Pays for the change in hand, and goes on without knowing the outcome. */
    const pay = (recordLocator: string) => {
      const pending = TestBed.inject(PendingCommit);
      pending.keep(`commit:0:${Date.now()}`, {}, { kind: 'payment', recordLocator, lastName: HANA.lastName });
      pending.leaveOpen();
      return pending.last!;
    };
    return { ...started, sell, pay, resolve: vi.spyOn(TestBed.inject(SelfServeApiService), 'resolve') };
  };

  it.each<[string, (commits: FlightChangeCommit, sent: SentCommit) => void]>([
    ['paid', (commits, sent) => commits.settlePaid(sent)],
    ['free', (commits, sent) => commits.tellOfSuccess(sent)],
  ])('another trip’s %s change uses up nothing of the trip that the traveller is changing now', async (_, confirm) => {
    const { service, enter, sell, pay, resolve } = await startWithFreeMove();
    const sent = pay('FAMILY');
    await sell();
    // They go back to the choice of flights, and then to the trip.
    await enter();
    confirm(TestBed.inject(FlightChangeCommit), sent);
    service.end();
    confirm(TestBed.inject(FlightChangeCommit), sent);
    expect(resolve).not.toHaveBeenCalled();
  });

  it('the airline still hears what that change has used up, although the traveller has begun to change another trip', async () => {
    const { service, sell, pay, resolve } = await startWithFreeMove();
    await sell();
    const sent = pay('GROUND');
    await firstValueFrom(service.beginAdjustJourney({ recordLocator: 'FAMILY', lastName: HANA.lastName }, 'family'));
    TestBed.inject(FlightChangeCommit).settlePaid(sent);
    expect(resolve).toHaveBeenCalledOnce();
    expect(service.adjustJourneyConfig()?.getBookingRequest.recordLocator).toBe('FAMILY');
  });
});
