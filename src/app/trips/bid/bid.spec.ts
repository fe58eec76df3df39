import { TestBed } from '@angular/core/testing';
import type { Params } from '@angular/router';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { enterPage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { TestFlags } from '../../../testing/test-flags';
import { typeKeys } from '../../../testing/type-keys';
import { NavApiService } from '../../core/api/nav-api-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { keepLastName } from '../../core/state/last-names';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { BidCompensationPage } from './bid-compensation-page';
import { BidConfirmPage } from './bid-confirm-page';
import { bidDeepLinkGuard } from './bid-deep-link-guard';
import { bidInHandGuard } from './bid-in-hand-guard';
import { bidMadeGuard, bidSuccessLeaveGuard, resetBookingGuard } from './bid-success-guards';
import { overcapacityEntranceGuard } from './overcapacity-entrance-guard';
import { OvercapacityService } from './overcapacity-service';

const TRIP = '/tabs/my-trips/trip';
const CHECK_IN = '/tabs/check-in';

const page = (path: string, guards = {}) => ({ path: path.slice(1), children: [], ...guards });

/** Starts as a guest without an account, who has a trip on an oversold flight. */
async function start(recordLocator = 'PACKED', lastName = 'Lund') {
  const airline = new TestAirline();
  const { provider, sent } = recordEvents();
  const flags = new TestFlags({ [FeatureFlag.Overcapacity]: true, [FeatureFlag.OvercapacityValues]: { pointMultipliers: [1, 2] } });
  const told: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provider,
      flags.provider,
      provideRouter([
        page(`${TRIP}/bid-flight-select`, { canActivate: [bidDeepLinkGuard] }),
        page(`${TRIP}/bid-compensation`, { canActivate: [bidDeepLinkGuard] }),
        page(`${TRIP}/bid-confirm`, { canActivate: [bidInHandGuard] }),
        page(`${TRIP}/bid-success`, { canActivate: [resetBookingGuard] }),
        page(`${TRIP}/:recordLocator`),
        page(`${CHECK_IN}/guest-info`, { canActivate: [overcapacityEntranceGuard] }),
        ...['flight-select', 'compensation', 'confirm'].map((step) => page(`${CHECK_IN}/bid-${step}`, { canActivate: [bidInHandGuard] })),
        page(`${CHECK_IN}/bid-success`, { canActivate: [bidMadeGuard], canDeactivate: [bidSuccessLeaveGuard] }),
        page('/tabs/my-trips'),
        page('/'),
      ]),
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: BrowserService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification: (text: string) => told.push(text) } },
    ],
  });
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(false);
  store.tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  const request = { recordLocator, lastName };
  const [journey] = (await firstValueFrom(TestBed.inject(BookingDataService).readCommitted(request))).journeys;
  const { journeyKey, segments } = journey!;
  const flight = segments[0]!.identifier!.identifier!;
  const router = TestBed.inject(Router);
  const open = async (path: string, { lastName: name, ...queryParams }: Params = {}) => {
    if (name !== undefined) keepLastName(recordLocator, name as string);
    await router.navigate([path], { queryParams });
    return router.url;
  };
  const link = { ...request, flight };
  return {
    airline,
    bids: TestBed.inject(OvercapacityService),
    store,
    told,
    sent,
    flags,
    journey: journey!,
    journeyKey,
    router,
    open,
    request,
    link,
  };
}

type Start = Awaited<ReturnType<typeof start>>;

/** Chooses the first alternative flight and the first amount. */
async function choose({ bids }: Pick<Start, 'bids'>) {
  const flights = await firstValueFrom(bids.getAlternateFlights());
  await bids.selectFlight(flights[0]!, flights.length);
  const offered = await firstValueFrom(bids.getBidCompensationOptions());
  await bids.placeBid(offered[0]!, offered);
  return { flight: flights[0]!, amount: offered[0]! };
}

async function openConfirmation() {
  const fixture = TestBed.createComponent(BidConfirmPage);
  await enterPage(fixture);
  const page = fillIn(fixture);
  const box = (fixture.nativeElement as HTMLElement).querySelector<HTMLInputElement>('#isUnderstood')!;
  expect(page.button('Place Bid').disabled).toBe(true);
  box.click();
  await fixture.whenStable();
  return { ...page, fixture, box };
}

const dialog = () => document.querySelector('cdk-dialog-container');
const pressInDialog = (name: string) =>
  [...dialog()!.querySelectorAll('button')].find((button) => button.textContent.trim() === name)!.click();

it('submits one bid for all guests, however often the button is pressed, and releases the trip', async () => {
  const from = await start();
  const { airline, store, journeyKey, journey, router, sent } = from;
  expect(await from.open(`${TRIP}/bid-compensation`, from.link)).toBe(`${TRIP}/bid-flight-select?journeyKey=${journeyKey}`);
  const { flight, amount } = await choose(from);
  // The session can't be emptied, but the bid has been made all the same.
  await airline.trouble({ operation: 'bookingReset', status: 500 });
  const { button } = await openConfirmation();
  button('Place Bid').click();
  button('Place Bid').click();
  await vi.waitFor(() => expect(router.url).toBe(`${TRIP}/bid-success?journeyKey=${journeyKey}`));
  const calls: { body: { variables: object } }[] = await airline.calls('createBid');
  expect(calls.map(({ body }) => body.variables)).toEqual([
    {
      input: {
        amountPerSeat: amount,
        desiredFlightJourneyKey: flight.journeyKey,
        journeyKey,
        legKeys: journey.segments[0]!.legs.map(({ legKey }) => legKey),
        numberOfSeats: 2,
        pnr: 'PACKED',
      },
    },
  ]);
  expect(sent.find(({ event }) => event === 'bid_confirmed')).toMatchObject({ bid_amount: amount * 2 });
  expect(store.snapshot().booking).toBeNull();
  from.bids.exitBidFlow();
  await vi.waitFor(() => expect(router.url).toBe(`${TRIP}/PACKED?lastName=Lund`));
});

it('stays on the page, reports the failure and can try again when the airline refuses a bid', async () => {
  const from = await start('NOBIDS');
  await from.open(`${TRIP}/bid-flight-select`, from.link);
  await choose(from);
  const { press, box, fixture } = await openConfirmation();
  await press('Place Bid');
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('We had an issue saving your bid. Please try again later.'));
  pressInDialog('Close');
  await vi.waitFor(() => expect(dialog()).toBeNull());
  await fixture.whenStable();
  expect([box.checked, from.router.url.split('?')[0]]).toEqual([true, `${TRIP}/bid-confirm`]);
  await press('Place Bid');
  await vi.waitFor(async () => expect(await from.airline.calls('createBid')).toHaveLength(2));
  await vi.waitFor(() => expect(dialog()).not.toBeNull());
  pressInDialog('Okay');
  await vi.waitFor(() => expect(from.router.url).toBe(`${TRIP}/NOBIDS?lastName=Lund`));
});

it('says that a bid may have been placed when its answer was lost, and never places a second one', async () => {
  const from = await start();
  await from.open(`${TRIP}/bid-flight-select`, from.link);
  await choose(from);
  await from.airline.trouble({ operation: 'createBid', lost: true });
  for (const button of ['Close', 'Okay']) {
    const { press } = await openConfirmation();
    await press('Place Bid');
    await vi.waitFor(() => expect(dialog()?.textContent).toContain('it may have been placed already'));
    pressInDialog(button);
    await vi.waitFor(() => expect(dialog()).toBeNull());
  }
  expect(await from.airline.calls('createBid')).toHaveLength(1);
});

it.each([
  ['has a flight that isn’t on the trip', { flight: '1' }, `${TRIP}/PACKED?lastName=Lund`, ['Flight not found!']],
  ['has another last name', { lastName: 'Else' }, '/', ['Could not load booking at this time.']],
  ['has no last name', { lastName: '' }, '/', []],
])('leads out of the bid when a link %s', async (_, part, address, words) => {
  const { open, link, told, store } = await start();
  expect(await open(`${TRIP}/bid-flight-select`, { ...link, ...part })).toBe(address);
  expect([told, store.snapshot().booking]).toEqual([words, null]);
});

it('doesn’t ask for bids when the flight has enough seats, unless the override flag is on', async () => {
  const { open, link, flags, store, journeyKey } = await start('TARDYX', 'Sato');
  expect(await open(`${TRIP}/bid-flight-select`, link)).toBe(`${TRIP}/TARDYX?lastName=Sato`);
  expect(store.snapshot().booking).toBeNull();
  flags.switch({ [FeatureFlag.OvercapacityOverride]: true });
  expect(await open(`${TRIP}/bid-flight-select`, link)).toBe(`${TRIP}/bid-flight-select?journeyKey=${journeyKey}`);
});

it('starts again when a reload has lost the bid, and doesn’t submit an incomplete one', async () => {
  const from = await start();
  await from.open(`${TRIP}/bid-flight-select`, from.link);
  await choose(from);
  from.bids.overcapacityConfig = null;
  await from.open('/tabs/my-trips');
  const { journeyKey } = from;
  expect(await from.open(`${TRIP}/bid-confirm`, { journeyKey })).toBe(`${TRIP}/bid-flight-select?journeyKey=${journeyKey}`);
  expect(from.bids.overcapacityConfig).toMatchObject({ getBookingRequest: { recordLocator: 'PACKED', lastName: 'Lund' } });
  expect(await firstValueFrom(from.bids.confirmBid(), { defaultValue: 'nothing' })).toBe('nothing');
  await choose(from);
  expect(await from.open(`${TRIP}/bid-success`), 'nobody has handed it in').toBe('/tabs/my-trips');
  expect(from.store.snapshot().booking, 'a trip in hand stays there').not.toBeNull();
});

it('invites a traveller once during check-in, and leads back to the check-in', async () => {
  const from = await start();
  const { router, open, journeyKey } = from;
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking(from.request));
  await open(`${CHECK_IN}/guest-info`, { journeyKey });
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('Get Paid to Take a Different Flight'));
  pressInDialog('View Options');
  await vi.waitFor(() => expect(router.url).toBe(`${CHECK_IN}/bid-flight-select?journeyKey=${journeyKey}`));
  expect(from.bids.exitBidFlowActionText()).toBe('Decline and Continue Check-In');
  await choose(from);
  expect(await open(`${CHECK_IN}/bid-success`, { journeyKey }), 'nobody has handed it in').toContain('guest-info');
  await open(`${CHECK_IN}/bid-confirm`, { journeyKey });
  await firstValueFrom(from.bids.confirmBid());
  await from.bids.showSuccess();
  expect(await open(`${CHECK_IN}/bid-confirm`, { journeyKey })).toContain('bid-success');
  from.bids.exitBidFlow();
  await vi.waitFor(() => expect(router.url).toBe(`${CHECK_IN}/guest-info?journeyKey=${journeyKey}`));
  expect(await from.airline.calls('shouldRequestBids')).toHaveLength(1);
});

it.each([
  ['2500', '1,000', 1000],
  ['50.00', '50.00', 50],
])('accepts a custom amount from 1 to 1,000 dollars, typed as %s', async (keys, shown, bid) => {
  const from = await start();
  await from.open(`${TRIP}/bid-flight-select`, from.link);
  const flights = await firstValueFrom(from.bids.getAlternateFlights());
  await from.bids.selectFlight(flights[0]!, 1);
  const fixture = TestBed.createComponent(BidCompensationPage);
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  await enterPage(fixture);
  const { press, button } = fillIn(fixture);
  const choice = (id: string) => element.querySelector<HTMLInputElement>(`#${id}`)!;
  choice('custom-amount').click();
  await fixture.whenStable();
  const type = async (text: string) => {
    const field = choice('compensation-amount');
    field.value = '';
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    typeKeys(field, text);
    await fixture.whenStable();
    return [field.value, !button('Continue').disabled];
  };
  expect([await type('0'), await type(''), await type(keys)]).toEqual([
    ['0', false],
    ['', false],
    [shown, true],
  ]);
  await press('Continue');
  expect(from.bids.overcapacityConfig?.bidCompensation).toBe(bid);
  element.remove();
});
