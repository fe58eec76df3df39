/*
 * Tests the flight search service at two depths. The first group runs it against a simulated
 * airline with most of the real services in between, while the second replaces the availability
 * and low fare calls with prepared answers, so that prices, order and call counts can be checked
 * exactly. Each group has its own `start`, which configures the test module and then injects the
 * search service, so a test calls it before injecting anything itself. The tests then drive
 * searches through `done` and read the resulting state from the service's signals.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { firstValueFrom, lastValueFrom, mergeMap, of, Subject, throwError, timer } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import type { FlightForSale } from '../../../../testing/availability';
import { anAvailability } from '../../../../testing/availability';
import { TestFlags } from '../../../../testing/test-flags';
import { NavApiService } from '../../../core/api/nav-api-service';
import { AvailabilityService } from '../../../core/availability/availability-service';
import { keepTickedCompanions } from '../../../core/guests/ticked-companions';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { Availability } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { inCurrency } from '../../../core/model/flights/availability-request';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { StoreService } from '../../../core/state/store-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { StorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { LowFareEstimatesCacheService } from '../low-fares/low-fare-estimates-cache-service';
import { LowFareService } from '../low-fares/low-fare-service';
import { AvailabilityHelperService } from './availability-helper-service';
import { InvalidGuestAlert } from './invalid-guest-alert';

const { MonetaryOnly, PointsOnly } = LoyaltyFilter;
/**
 * Subscribing is what starts a search, because `setUp` defers its work. A search that completes
 * without a value resolves to null here instead of rejecting with an `EmptyError`; a real failure
 * still rejects.
 */
const done = (search: Observable<Availability>) => lastValueFrom(search, { defaultValue: null });

/**
 * The origin is in lower case on purpose: `setUp` has to turn it into "BOS". Overrides replace
 * whole properties, so passing `passengers` drops the two adults given here.
 */
const aSearch = (search: Partial<AvailabilityRequest> = {}): AvailabilityRequest => ({
  origin: 'bos',
  destination: 'DEN',
  beginDate: '2030-03-05',
  endDate: '2030-03-09',
  passengers: { types: [{ type: 'ADT', count: 2 }] },
  ...search,
});

describe('with the test airline', () => {
  // Counts in UTC days of 86,400,000 ms. For the constant below, a date 45 days ahead lies at most
  // 18 days after its month's 13th and at most 12 before it, so that 13th is 27 to 57 days away.
  const day = (ahead: number) => new Date(Date.now() + ahead * 86_400_000).toISOString().slice(0, 10);
  /** A month whose 13th is neither in the past nor close. */
  const thirteenth = `${day(45).slice(0, 7)}-13`;

  async function start() {
    const airline = new TestAirline();
    // The two empty objects stand in for services that these scenarios shouldn't reach: calling a
    // method on either one throws a TypeError. The module has to be configured before the first
    // `inject`, as TestBed refuses changes after that.
    TestBed.configureTestingModule({
      providers: [
        airline.providers,
        new TestFlags().provider,
        { provide: NotificationService, useValue: {} },
        { provide: InvalidGuestAlert, useValue: {} },
      ],
    });
    // The token is in the store before the search service is created, so searches start with a
    // session in place.
    const { data } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
    TestBed.inject(StoreService).tokenSubject.next(data!);
    return { airline, search: TestBed.inject(AvailabilityHelperService) };
  }

  it('finds the flights in both directions, the prices of nearby days and the names of the stations', async () => {
    const { search } = await start();
    await done(search.setUp(aSearch({ beginDate: day(40), endDate: day(44) })));
    expect(search.outbound.journeys()[0]!.designator).toMatchObject({ origin: 'BOS', destination: 'DEN' });
    expect(search.inbound.journeys()[0]!.designator).toMatchObject({ origin: 'DEN', destination: 'BOS' });
    expect(TestBed.inject(LowFareEstimatesCacheService).inboundEstimates()).toHaveLength(29);
    // Station names are loaded by a separate subscription that the search stream doesn't wait for,
    // so they may arrive after `done` has resolved.
    await vi.waitFor(() => expect(search.stationInformation()['BOS']?.locationName).toBe('Boston'));
    expect(search.isLoadingAvailability()).toBe(false);
  });

  it("clears the previous day's flights when the new day is sold out", async () => {
    const { search } = await start();
    // Relies on the test airline having flights to SEA on the 12th and none on the 13th.
    await done(search.setUp(aSearch({ destination: 'SEA', beginDate: `${thirteenth.slice(0, 8)}12`, endDate: null })));
    // Without a choice, the check for a null fare below would prove nothing.
    search.outbound.choose(search.outbound.journeys()[0]);
    // `dateChanged` clears the direction before it searches, and an answer without fares is shown
    // but not emitted, hence null.
    expect(await done(search.dateChanged(thirteenth))).toBeNull();
    expect([search.outbound.journeys(), search.outbound.fare()]).toEqual([[], null]);
    expect(search.isLoadingAvailability()).toBe(false);
  });

  it('searches again without a code that finds no flights', async () => {
    const { airline, search } = await start();
    await airline.trouble({ operation: 'simpleAvailability', code: 'B13' });
    await done(search.setUp(aSearch({ beginDate: day(40), endDate: day(44), codes: { sourceOrganization: 'GONE' } })));
    expect(search.outbound.journeys()).not.toHaveLength(0);
    // The stored request has to match the search that found the flights. If the code stayed in it,
    // later searches from this request would send it again.
    expect(search.availabilityRequest()!.codes).toEqual({});
  });

  it("finds flights even if the prices of nearby days can't be loaded", async () => {
    const { airline, search } = await start();
    await airline.trouble({ operation: 'lowfareEstimate', status: 503, times: 4 });
    await done(search.setUp(aSearch({ beginDate: day(40), endDate: day(44) })));
    expect(search.outbound.journeys()).not.toHaveLength(0);
    // A failed estimate must also end its loading state, or the calendar prices would seem to load
    // forever while the flights are already there.
    expect(TestBed.inject(LowFareEstimatesCacheService).isLoadingOutbound()).toBe(false);
    expect(airline.reports.map(({ message }) => message)).toContain('Error loading low fares');
  });
});

describe('with prepared results', () => {
  // Each flight takes four hours, so they arrive at 10:00, 13:00 and 16:00. The departure hour is
  // padded because times are compared as text, where "6" would sort after "13".
  const flights: FlightForSale[] = [6, 9, 12].map((hour) => ({
    key: `at ${hour}`,
    departure: `2030-03-05T${String(hour).padStart(2, '0')}:00:00`,
    arrival: `2030-03-05T${hour + 4}:00:00`,
    noFlex: 80,
    branded: 95,
    bundles: { EZU: 0, BZU: 40 },
  }));
  // The keys are the same as in dollars, which lets a chosen flight be found again after a change
  // of currency. The 5.6 dollars remain payable next to the points.
  const inPoints = flights.map((flight) => ({ ...flight, noFlex: 5.6, branded: 5.6, points: 9000 }));
  const back = (departure: string): FlightForSale => ({
    key: `back ${departure}`,
    origin: 'DEN',
    destination: 'BOS',
    departure,
    noFlex: 70,
  });

  function start(results: { dollars?: Availability; points?: Availability } = {}, flags: Partial<Record<FeatureFlag, unknown>> = {}) {
    const airline = new TestAirline();
    const { dollars = anAvailability(flights), points = anAvailability(inPoints) } = results;
    // Each call gets its own copy, so a change made to one answer can't leak into the prepared
    // data or into a later answer. A request without a loyalty filter gets the dollar results.
    const find = (request: AvailabilityRequest) => of(structuredClone(request.filters?.loyalty === PointsOnly ? points : dollars));
    const getAvailability = vi.fn<AvailabilityService['getAvailability']>(find);
    const getAvailabilityWithoutStoreUpdate = vi.fn<AvailabilityService['getAvailabilityWithoutStoreUpdate']>(find);
    // The two currencies get clearly different prices, 6 and 80, so a test can tell from an
    // estimate which currency is shown.
    const getLowFaresEstimate: LowFareService['getLowFaresEstimate'] = (date, { pointsRequest }) =>
      of({ data: { lowfareEstimate: { lowFares: [{ date: '2030-03-05', price: pointsRequest ? 6 : 80 }] } } });
    const open = vi.fn<InvalidGuestAlert['open']>();
    const showNotification = vi.fn<NotificationService['showNotification']>();
    TestBed.configureTestingModule({
      providers: [
        airline.providers,
        new TestFlags(flags).provider,
        { provide: AvailabilityService, useValue: { getAvailability, getAvailabilityWithoutStoreUpdate } },
        { provide: LowFareService, useValue: { getLowFaresEstimate } },
        { provide: InvalidGuestAlert, useValue: { open } },
        { provide: NotificationService, useValue: { showNotification } },
      ],
    });
    return {
      search: TestBed.inject(AvailabilityHelperService),
      getAvailability,
      getAvailabilityWithoutStoreUpdate,
      open,
      showNotification,
    };
  }
  const keysOf = (journeys: readonly { journeyKey: string }[]) => journeys.map(({ journeyKey }) => journeyKey);

  it('keeps the chosen flight and its bundle when the currency changes, and searches only once per currency', async () => {
    const { search, getAvailability } = start();
    await done(search.setUp(aSearch({ endDate: null })));
    expect(search.outbound.fare()).toBeNull();
    const third = search.outbound.journeys()[2]!;
    search.outbound.choose(third);
    // Each change is awaited, so that its results are stored before the next one begins.
    for (const loyalty of [PointsOnly, MonetaryOnly, PointsOnly]) await done(search.changeLoyalty(loyalty, true, true));
    expect(search.outbound.selectedJourney()?.journeyKey).toBe('at 12');
    // One call comes from `setUp` in dollars and one from the first change to points. The other
    // two changes are served from the stored results.
    expect(getAvailability).toHaveBeenCalledTimes(2);
    expect(search.outbound.journeys()).toHaveLength(3);
  });

  it('shows the flights of the last requested day, even if their answer comes first', async () => {
    const { search, getAvailability } = start();
    await done(search.setUp(aSearch()));
    const [former, latter] = [new Subject<Availability>(), new Subject<Availability>()];
    // The answers are handed out in the order of the calls, so the first date change gets `former`
    // and the second gets `latter`.
    getAvailability.mockReturnValueOnce(former).mockReturnValueOnce(latter);
    const asked = [];
    for (const [i, day] of ['2030-03-06', '2030-03-07'].entries()) {
      asked.push(done(search.dateChanged(day)));
      // Waits until this search has taken its answer before starting the next. `setUp` made the
      // first call, so the expected counts are 2 and then 3.
      await vi.waitFor(() => expect(getAvailability).toHaveBeenCalledTimes(i + 2));
    }
    latter.next(anAvailability([{ key: 'latter', noFlex: 80 }]));
    latter.complete();
    // Arrives after the newer search has finished and must be ignored. `former` never completes,
    // so the `Promise.all` below also depends on the replaced search completing by itself when it
    // is cancelled.
    former.next(anAvailability([{ key: 'former', noFlex: 80 }]));
    await Promise.all(asked);
    expect(keysOf(search.outbound.journeys())).toEqual(['latter']);
    expect(search.isLoadingAvailability()).toBe(false);
  });

  it('updates the price of the chosen bundle for the other currency', async () => {
    const { search } = start({}, { [FeatureFlag.BundlePoints]: true });
    const preselectedOutboundFare = { journeyKey: 'at 9', bundleCode: 'BZU' };
    await done(search.setUp(aSearch({ endDate: null }), { preselectedOutboundFare }));
    // Two guests each pay 95 for the fare and 40 for the bundle: 2 × 135 = 270.
    expect(search.outbound.total()).toEqual({ dollars: 270, points: 0 });
    await done(search.changeLoyalty(PointsOnly, true, true));
    // With bundles shown as points, the 40 dollars become 4,000 points: 2 × (9,000 + 4,000) =
    // 26,000. Only 2 × 5.6 = 11.2 remains in dollars.
    expect(search.outbound.total()).toEqual({ dollars: 11.2, points: 26_000 });
    expect(search.outbound.fare()).toEqual({ journeyKey: 'at 9', fareAvailabilityKey: 'EZ at 9' });
  });

  it('returns to dollars when there are no points fares, when loading them fails, and when the booking is dropped', async () => {
    const { search, getAvailability, showNotification } = start({ points: anAvailability([]) });
    await done(search.setUp(aSearch({ endDate: null })));
    await done(search.changeLoyalty(PointsOnly, true));
    expect(search.loyaltyType()).toBe(MonetaryOnly);
    expect(search.outbound.journeys()).toHaveLength(3);
    expect(showNotification).toHaveBeenCalledOnce();

    // The timer delays the error until after the subscription, like a real network failure, so the
    // currency has already been switched and has to be restored.
    getAvailability.mockReturnValueOnce(timer(0).pipe(mergeMap(() => throwError(() => new Error('offline')))));
    await expect(done(search.changeLoyalty(PointsOnly, true, true))).rejects.toThrow('offline');
    expect([search.loyaltyType(), search.isLoading()]).toEqual([MonetaryOnly, false]);
    // 80 is the dollar estimate. A 6 would mean that the calendar still showed points after the
    // currency went back.
    expect(TestBed.inject(LowFareEstimatesCacheService).outboundEstimates()[0]!.price).toBe(80);

    // A booking reset changes the currency only while there is no current request, so the search
    // has to be dropped first.
    search.resetValues();
    // Without `refresh` the currency changes at once and the returned stream is empty, so nobody
    // needs to subscribe.
    search.changeLoyalty(PointsOnly);
    TestBed.inject(StoreService).bookingResetSubject.next(null);
    expect(search.loyaltyType()).toBe(MonetaryOnly);
  });

  it('stays in points when the traveller looks for other days', async () => {
    const { search } = start({ points: anAvailability([]) });
    // The request below names no currency, so `setUp` keeps this one. With `keepsCurrency`,
    // finding no points fares doesn't switch back to dollars, unlike in the test above.
    search.changeLoyalty(PointsOnly);
    await done(search.setUp(aSearch(), { keepsCurrency: true }));
    expect([search.loyaltyType(), search.isLoadingAvailability()]).toEqual([PointsOnly, false]);
  });

  it('offers only return flights that leave after the outbound one arrives, unless the directions are changed separately', async () => {
    // The flight at 9 arrives at 13:00, so these leave one minute before, at and one minute after
    // its arrival. Leaving at the very minute of arrival doesn't count as fitting, because the
    // comparison is strict.
    const returns = ['2030-03-05T12:59:00', '2030-03-05T13:00:00', '2030-03-05T13:01:00'].map(back);
    const { search } = start({ dollars: anAvailability(flights, returns) });
    const sameDay = aSearch({ endDate: '2030-03-05' });
    const preselectedOutboundFare = { journeyKey: 'at 9' };
    await done(search.setUp(sameDay, { preselectedOutboundFare }));
    expect(keysOf(search.inbound.journeys())).toEqual(['back 2030-03-05T13:01:00']);
    await done(search.setUp(sameDay, { preselectedOutboundFare, validateAgainstOtherJourney: false }));
    expect(search.inbound.journeys()).toHaveLength(3);
  });

  it.each([
    ['the same search', {}, 1],
    ['another day', { endDate: '2030-03-10' }, 0],
    ['a promotion', { codes: { promotionCode: 'SAVE20' } }, 0],
  ])('for %s, offers %d return flights immediately from earlier results', async (_, change, count) => {
    const { search } = start({ dollars: anAvailability(flights, [back('2030-03-09T08:00:00')]) });
    const request = aSearch({ origin: 'BOS' });
    await done(search.setUp(request));
    search.outbound.choose(search.outbound.journeys()[1]);
    // A changed day or code drops the results and the return choice but keeps the outbound choice,
    // so "at 9" is expected in each case. Codes are compared separately: "," without any against
    // "SAVE20," with the promotion.
    search.beginChoice({ ...request, ...change }, false);
    expect([search.inbound.journeys().length, search.outbound.fare()?.journeyKey]).toEqual([count, 'at 9']);
    // Restarting the outbound choice for another day resets both directions, whether or not the
    // previous step left a request to compare with.
    search.beginChoice({ ...request, beginDate: '2030-03-04' }, true);
    expect([search.outbound.journeys().length, search.outbound.fare()]).toEqual([0, null]);
  });

  it('offers all outbound flights again, even after a return flight was chosen', async () => {
    const { search } = start({ dollars: anAvailability(flights, [back('2030-03-05T11:00:00')]) });
    const request = aSearch({ origin: 'BOS', endDate: '2030-03-05' });
    await done(search.setUp(request));
    // Only the flight at 6, arriving at 10:00, fits a return at 11:00. `beginChoice` therefore has
    // to drop the return choice before it lists the flights again, or the other two would stay
    // hidden.
    search.inbound.choose(search.inbound.journeys()[0]);
    search.beginChoice(request, true);
    expect(keysOf(search.outbound.journeys())).toEqual(['at 6', 'at 9', 'at 12']);
  });

  it.each([
    ['round trip', {}, [25, 31]],
    ['one way', { endDate: null }, [25, 0]],
  ])('adds the taxes on lap infants from the search results: %s', async (_, trip, taxes) => {
    // The first amount belongs to the outbound flight, the second to the return. For two infants
    // they come to 24.68 and 30.02, which are rounded up to 25 and 31. A one-way trip ignores the
    // second amount.
    const priceVariations = [12.34, 15.01].map((taxTotal) => ({ basePrice: 0, passengerType: 'ADT', taxTotal }));
    const dollars = { ...anAvailability(flights), includedSsrs: [{ ssrCode: 'INFT', priceVariations }] };
    const { search } = start({ dollars }, { [FeatureFlag.InfantTaxes]: true });
    await done(search.setUp(aSearch({ infantCount: 2, ...trip })));
    expect([search.outbound, search.inbound].map(({ infantTaxesAmount }) => infantTaxesAmount())).toEqual(taxes);
  });

  it('keeps the bundle that a travel agency’s customer has chosen on a flight with a third fare', async () => {
    const dollars = anAvailability(flights);
    const { fares } = journeysOf(dollars).find(({ journeyKey }) => journeyKey === 'at 9')!;
    // A fare consists of two parts joined by its key: the offer on the journey here and the price
    // details below. Both are added before the search, since the answer is copied when it is
    // requested.
    fares.push({ fareAvailabilityKey: 'BY at 9', details: [{ availableCount: 20 }] });
    dollars.faresAvailable!.push({ fareInfo: { fareAvailabilityKey: 'BY at 9', fares: [{ productClass: 'BY', passengerFares: [] }] } });
    const { search } = start({ dollars });
    const preselectedOutboundFare = { journeyKey: 'at 9', bundleCode: 'BZU' };
    await done(search.setUp(aSearch({ endDate: null, codes: { sourceOrganization: 'AGENCY' } }), { preselectedOutboundFare }));
    expect(search.outbound.fare()).toEqual({ journeyKey: 'at 9', fareAvailabilityKey: 'EZ at 9' });
    expect(search.outbound.total().dollars).toBe(270);
  });

  it('finds nothing when the answer has no results', async () => {
    // The cast is needed because the type doesn't allow null results. The service has to treat
    // them as an empty list.
    const { search } = start({ dollars: { results: null, faresAvailable: null } as unknown as Availability });
    expect(await done(search.setUp(aSearch()))).toBeNull();
    expect([search.outbound.journeys(), search.isLoadingAvailability()]).toEqual([[], false]);
  });

  it('leaves out the journey to be replaced, and flights without room for all lap infants', async () => {
    const [first, second, third] = flights as [FlightForSale, FlightForSale, FlightForSale];
    // Two infants need two places on every leg. The second flight has only one on its second leg,
    // and the last one has no legs that could show any room, so both are left out.
    const found = [
      first,
      { ...second, legs: [{}, { ssrs: [{ ssrNestCode: 'INFT', available: 1 }] }] },
      third,
      { ...second, key: 'without legs', legs: [] },
    ];
    const { search } = start({ dollars: anAvailability(found) });
    // `filter` hides this flight from the offered ones, but it stays in the unfiltered list. Being
    // hidden, it isn't selected either, despite being the preselected one.
    const preselectedOutboundFare = { journeyKey: 'at 6', bundleCode: 'BZU', filter: true };
    await done(search.setUp(aSearch({ infantCount: 2 }), { preselectedOutboundFare }));
    expect(keysOf(search.outbound.unfilteredJourneys())).toEqual(['at 6', 'at 12']);
    expect(keysOf(search.outbound.journeys())).toEqual(['at 12']);
    expect(search.outbound.selectedFare()).toBeNull();
  });

  // The trip starts out as 5 to 9 March. A day beyond the other date is moved onto that date:
  // departing on the 12th becomes the 9th, and returning on the 1st becomes the 5th. A day that
  // fits is kept.
  it.each([
    ['2030-03-12', true, ['2030-03-09', '2030-03-09']],
    ['2030-03-01', false, ['2030-03-05', '2030-03-05']],
    ['2030-03-07', false, ['2030-03-05', '2030-03-07']],
  ])('never lets the return precede the departure when a day is changed to %s', async (day, isOutbound, days) => {
    const { search } = start();
    await done(search.setUp(aSearch()));
    await done(search.dateChanged(day, isOutbound));
    const { beginDate, endDate } = search.availabilityRequest()!;
    expect([beginDate, endDate]).toEqual(days);
  });

  it("doesn't search a day on which there are more lap infants than adults", async () => {
    const { search, getAvailability, open } = start();
    const passengers = { types: [{ type: 'ADT', count: 1 }] };
    // `setUp` searches without counting infants against adults; that check belongs to the change
    // of day. So the single search expected below is this one.
    await done(search.setUp(aSearch({ infantCount: 2, passengers })));
    await done(search.dateChanged('2030-03-06'));
    expect(open).toHaveBeenCalledOnce();
    expect(getAvailability).toHaveBeenCalledOnce();
    // The flights are cleared before the guests are counted, so the old day's flights are gone
    // even though no new search ran.
    expect([search.isLoadingAvailability(), search.outbound.journeys()]).toEqual([false, []]);
  });

  it.each([
    ["by the companions' ages on the new day", [], [{ type: 'ADT', count: 2 }]],
    [
      'only until they are booked',
      ['a', 'b'],
      [
        { type: 'ADC', count: 1 },
        { type: 'CHD', count: 1 },
      ],
    ],
  ])('counts the guests again %s', async (_, passengerKeys, expected) => {
    const { search } = start();
    // The second companion turns 13 on 8 March 2030, the day searched below, and so counts as an
    // adult there but not yet on 5 March. With passenger keys the guests are fixed and only the
    // date moves.
    const companions = ['1990-01-01', '2017-03-08'].map((birthdate, id) => ({ id: `${id}`, birthdate }));
    keepTickedCompanions(companions);
    const types = [
      { type: 'ADC', count: 1 },
      { type: 'CHD', count: 1 },
    ];
    await done(search.setUp(aSearch({ endDate: null, passengers: { types } }), { passengerKeys }));
    await done(search.dateChanged('2030-03-08'));
    expect(search.availabilityRequest()).toMatchObject({ beginDate: '2030-03-08', passengers: { types: expected } });
  });

  it.each(['before', 'while', 'after'])(
    'uses card holder prices for a traveller who signs in %s flights are found in points',
    async (moment) => {
      const { search, getAvailability } = start({}, { [FeatureFlag.CardholderIncentivePricing]: true });
      const held = anAvailability(inPoints.map((flight) => ({ ...flight, points: 8100 })));
      const answer = new Subject<Availability>();
      // In the "while" case the regular request never gets an answer, so the test can finish only
      // if the pending search is repeated for the card holder.
      getAvailability.mockImplementation(({ isCardholder }) =>
        isCardholder ? of(held) : moment === 'while' ? answer : of(anAvailability(inPoints)),
      );
      const signIn = () => TestBed.inject(StoreService).isCardHolderSubject.next(true);
      if (moment === 'before') signIn();
      const preselectedOutboundFare = { journeyKey: 'at 9', bundleCode: 'NO' };
      // `done` subscribes at once, so the search is already under way when the traveller signs in
      // on the next line.
      const found = done(search.setUp(inCurrency(aSearch({ endDate: null }), PointsOnly), { preselectedOutboundFare }));
      if (moment === 'while') signIn();
      await found;
      if (moment === 'after') signIn();
      // Two guests at 8,100 points each. The regular price would give 18,000.
      expect(search.outbound.total().points).toBe(16_200);
    },
  );

  it('drops prices in the previous currency', async () => {
    const { search } = start();
    await done(search.setUp(aSearch({ endDate: null })));
    search.outbound.choose(search.outbound.journeys()[0]);
    search.changeLoyalty(PointsOnly);
    expect([search.availability(), search.outbound.fare()]).toEqual([null, null]);
  });

  it("shows a card holder's points next to the regular ones, and keeps the regular ones for the payment page", async () => {
    // The keys differ from the card holder's results, so the regular price of the chosen flight
    // can't be looked up by journey key.
    const everybody = anAvailability(inPoints.map((flight) => ({ ...flight, key: `other ${flight.key}`, points: 10_000 })));
    const { search, getAvailability, getAvailabilityWithoutStoreUpdate } = start({}, { [FeatureFlag.CardholderIncentivePricing]: true });
    getAvailabilityWithoutStoreUpdate.mockReturnValue(of(everybody));
    TestBed.inject(StoreService).isCardHolderSubject.next(true);
    await done(search.setUp(aSearch({ endDate: null }), { preselectedOutboundFare: { journeyKey: 'at 9', bundleCode: 'NO' } }));
    // Dollar fares have no card holder discount, so the second request for regular prices isn't
    // made yet.
    expect([search.isCardholderDiscount(), getAvailabilityWithoutStoreUpdate.mock.calls.length]).toEqual([false, 0]);

    await done(search.changeLoyalty(PointsOnly, true));
    expect(getAvailability.mock.lastCall![0].isCardholder).toBe(true);
    // Two guests pay 9,000 points each instead of 10,000.
    expect([search.outbound.total().points, search.outbound.originalTotalPoints()]).toEqual([18_000, 20_000]);
    const stored = () =>
      Promise.all(
        [
          StorageKey.CardholderOriginalBaseFarePoints,
          StorageKey.CardholderOriginalOutboundBaseFarePoints,
          StorageKey.CardholderOriginalInboundBaseFarePoints,
        ].map((key) => firstValueFrom(TestBed.inject(StorageService).getItem(key))),
      );
    // In order: the whole trip, the outbound flight and the return flight. The last is null
    // because no return flight is selected.
    expect(await stored()).toEqual([20_000, 20_000, null]);
    TestBed.inject(StoreService).tokenExpiredSubject.next();
    expect(await stored(), 'nothing is left for the next traveller').toEqual([null, null, null]);
  });
});
