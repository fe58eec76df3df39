import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { BehaviorSubject, firstValueFrom, of, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { comeBackAfter, enterPage, leavePage } from '../../../testing/page-visit';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Journey } from '../../core/model/booking/booking';
import { FeatureFlag } from '../../core/model/feature-flag';
import { MINUTE } from '../../core/model/time/time-lengths';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { CustomSlides } from '../../ui/slides/custom-slides';
import { CheckInTripInHand } from '../flow/check-in-trip';
import { BoardingPassCacheService } from '../saved-passes/boarding-pass-cache-service';
import { BoardingPassService } from '../saved-passes/boarding-pass-service';
import { knownFlightsOf } from '../saved-passes/saved-pass-rules';
import { BoardingPassesPage } from './boarding-passes-page';
import { filesInZip } from './files-in-zip';

const VIDAL = { recordLocator: 'PASSES', lastName: 'Vidal' };

/** The phone of a traveller who has just checked in, or who opens the passes again. */
async function start(request = VIDAL, { isIos = false, flags = {} } = {}) {
  const airline = new TestAirline();
  const connection = new BehaviorSubject({ connected: true });
  const backOnline = new Subject<void>();
  const openTrip = vi.fn(() => Promise.resolve(true));
  const showNotification = vi.fn(() => Promise.resolve({ toastId: 1 }));
  const dismiss = vi.fn();
  const openUrl = vi.fn(() => Promise.resolve(true));
  const phone = { initialize: () => Promise.resolve(), isIos: () => isIos, isAndroid: () => !isIos, operatingSystemVersion: '17.5' };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      new TestFlags(flags).provider,
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: BrowserService, useValue: { openUrl } },
      { provide: PlatformService, useValue: phone },
      { provide: NetworkService, useValue: { networkConnection$: connection, offlineToOnline$: backOnline } },
      { provide: NotificationService, useValue: { showNotification, dismiss } },
      { provide: OPEN_TRIP, useValue: openTrip },
    ],
  });
  await signIn(airline, 'rosa@tavro.example');
  const bookings = TestBed.inject(BookingDataService);
  const { journeys } = wholeBookingOf(await firstValueFrom(bookings.retrieveBooking(request)));
  TestBed.inject(CheckInTripInHand).keep({ ...request, flowOrigin: 'my-trips' });
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  const open = async (inputs: Record<string, string> = { journeyKey: journeys[0]!.journeyKey }) => {
    const page = TestBed.createComponent(BoardingPassesPage, {
      bindings: Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
    });
    await page.whenStable();
    await enterPage(page);
    const root = page.nativeElement as HTMLElement;
    const shows = (text: string | RegExp) =>
      // The page redraws while requests are still running.
      vi.waitFor(() => expect(shownText(root)).toMatch(text));
    return { page, root, shows };
  };
  return {
    airline,
    connection,
    backOnline,
    journeys,
    openTrip,
    openUrl,
    showNotification,
    dismiss,
    navigate,
    open,
    store: TestBed.inject(StoreService),
  };
}

/** The airport where the guests change planes, which depends on the time of day. */
const stopOf = ({ segments }: Journey) => segments[1]!.designator.origin;
const hasSaved = () => vi.waitFor(() => expect(TestBed.inject(BoardingPassCacheService).hasCachedBoardingPass()).toBe(true));
const retrievals = async (airline: TestAirline) => (await airline.calls('bookingRetrieve')).length;

it('takes over the booking from the check-in, and releases it afterwards', async () => {
  const { airline, open, journeys, store } = await start();
  const { shows, root } = await open();
  const stop = stopOf(journeys[0]!);
  await shows(new RegExp(`BOS ${stop} .* GUEST Rosa Vidal .* LAP INFANT Luna Vidal .* ${stop} to CUN .* INTL. DOCS DOCS OK`));
  expect(root.querySelectorAll('[aria-label="QR code"]')).toHaveLength(6);
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  expect(store.snapshot().booking).toBeNull();
  expect(await retrievals(airline)).toBe(1);
});

it('shows saved passes while it waits for the airline, and keeps them when the request fails, with a message until it succeeds', async () => {
  const { airline, open, showNotification, dismiss } = await start();
  await (await open()).shows('Rosa Vidal');
  await hasSaved();
  await airline.trouble({ operation: 'boardingPasses', status: 500, late: 300 });
  const { page, shows } = await open({ cache: 'true', passengerIndex: '2' });
  await shows('Rosa Vidal');
  expect(showNotification).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledOnce());
  await shows('Rosa Vidal');
  expect(dismiss).not.toHaveBeenCalled();
  page.debugElement.query(By.css('ion-refresher')).triggerEventHandler('ionRefresh', { target: { complete: vi.fn() } });
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 1 }));
});

it('keeps the saved passes of guests who are checked in when the airline’s answer is empty', async () => {
  const { open, showNotification } = await start();
  await (await open()).shows('Rosa Vidal');
  await hasSaved();
  const empty = of({ data: { boardingPasses: { boardingPasses: [], recordLocator: 'PASSES' } } });
  vi.spyOn(TestBed.inject(BoardingPassService), 'getBoardingPasses').mockReturnValue(empty);
  const { shows } = await open({ cache: 'true' });
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledOnce());
  await shows('Rosa Vidal');
  await hasSaved();
});

it('shows no error over a saved pass when the connection drops', async () => {
  const { airline, open, showNotification } = await start();
  await (await open()).shows('Rosa Vidal');
  await hasSaved();
  const before = (await airline.calls('boardingPasses')).length;
  await airline.trouble({ operation: 'boardingPasses', lost: true });
  const { page, shows } = await open({ cache: 'true' });
  await vi.waitFor(async () => expect(await airline.calls('boardingPasses')).toHaveLength(before + 1));
  await page.whenStable();
  await shows('Rosa Vidal');
  expect(showNotification).not.toHaveBeenCalled();
});

it('asks how to go on when the connection returns and drops again before any pass is shown', async () => {
  const { airline, backOnline, open } = await start();
  await airline.trouble({ operation: 'boardingPasses', late: 500 });
  await open();
  await vi.waitFor(async () => expect(await airline.calls('boardingPasses')).toHaveLength(1));
  await airline.trouble({ operation: 'boardingPasses', lost: true });
  backOnline.next();
  await vi.waitFor(() => expect(TestBed.inject(DialogService).openDialogs).toHaveLength(1));
  TestBed.inject(DialogService).closeAll();
});

it('refreshes nothing once the traveller has left the page, nor while another trip is in hand', async () => {
  const { airline, backOnline, open, store } = await start();
  const { page, shows } = await open();
  await shows('Rosa Vidal');
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  const cart = { journeys: [], passengers: [] };
  store.bookingSubject.next(cart);
  backOnline.next();
  await leavePage(page);
  store.bookingSubject.next(null);
  backOnline.next();
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(await retrievals(airline)).toBe(1);

  await enterPage(page);
  await vi.waitFor(async () => expect(await retrievals(airline)).toBe(2));
});

it('renews the pass on screen when the traveller unlocks the phone', async () => {
  const { airline, open } = await start();
  const { root, shows } = await open();
  await shows('Rosa Vidal');
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  comeBackAfter(2);
  expect(shownText(root)).toContain('Rosa Vidal');
  await vi.waitFor(async () => expect(await airline.calls('boardingPasses')).toHaveLength(2));
  await shows('Rosa Vidal');
});

it('reads the pass anew every five minutes while it is in view, and keeps the chosen one there without a word unless the guests can’t board with it', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const { airline, journeys, navigate, open, showNotification } = await start();
  const scrollToSlide = vi.spyOn(CustomSlides.prototype, 'scrollToSlide');
  const { page, shows } = await open({ journeyKey: journeys[0]!.journeyKey, passengerIndex: '1' });
  await shows('Rosa Vidal');
  const letPass = (minutes: number) => vi.advanceTimersByTime(minutes * MINUTE);
  const hasRead = (times: number) =>
    vi.waitFor(async () => {
      const calls = [await airline.calls('boardingPasses'), await airline.calls('bookingReset')];
      expect(calls.map(({ length }) => length)).toEqual([times, times]);
    });
  await hasRead(1);
  await airline.trouble({ operation: 'boardingPasses', lost: true });
  letPass(5);
  await hasRead(2);
  await shows('Rosa Vidal');
  expect(showNotification).not.toHaveBeenCalled();
  await airline.trouble({ operation: 'boardingPasses', status: 503 });
  letPass(5);
  await hasRead(3);
  await shows('Rosa Vidal');
  expect(showNotification).not.toHaveBeenCalled();
  letPass(5);
  await hasRead(4);
  expect(scrollToSlide).toHaveBeenCalledTimes(2);
  await airline.trouble({ operation: 'boardingPasses', code: ApiErrorCode.DocumentsUnverified });
  letPass(5);
  await hasRead(5);
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledWith(['/tabs/check-in/unverified-travel-docs'], expect.anything()));

  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  letPass(5);
  await new Promise((resolve) => setTimeout(resolve, 200));
  isHidden.mockRestore();
  await leavePage(page);
  letPass(5);
  await new Promise((resolve) => setTimeout(resolve, 200));
  await hasRead(5);
});

it('shows the requested journey’s passes offline, or else those needed next', async () => {
  const { airline, connection, journeys, open, store } = await start();
  const inputs = { journeyKey: journeys[0]!.journeyKey };
  await (await open(inputs)).shows('Rosa Vidal');
  await hasSaved();
  connection.next({ connected: false });
  const { root, shows } = await open({ cache: 'true' });
  await shows('Rosa Vidal');

  const saved = TestBed.inject(BoardingPassCacheService);
  const record = (await firstValueFrom(saved.getCachedBoardingPass()))!;
  const sooner = JSON.parse(JSON.stringify(record).replaceAll('Rosa', 'Ines').replaceAll(inputs.journeyKey, 'sooner')) as typeof record;
  sooner.flightStatusResult.journey.designator.departure = '2020-01-01T10:00:00';
  saved.cacheBoardingPasses(sooner, [{ journeyKey: 'sooner' }, inputs]);
  await vi.waitFor(() => expect(saved.cachedBoardingPassJourneyKeys()).toEqual(['sooner', inputs.journeyKey]));
  // The menu opens only one of them, which leads to the others.
  await shows('Other Boarding Passes BOS to CUN');
  const links = [...root.querySelectorAll('nav a')].map((link) => link.getAttribute('href'));
  expect(links).toEqual(['/tabs/check-in/boarding-passes/sooner?cache=true&recordLocator=PASSES']);

  // The traveller comes back to the app. Offline nobody knows which flight comes next, so the pass stays on screen.
  store.appIsOpenSubject.next(true);
  await new Promise((resolve) => setTimeout(resolve, 50));
  await shows('Rosa Vidal');
  await airline.trouble({ operation: 'bookingRetrieve', late: 1000 });
  connection.next({ connected: true });
  store.appIsOpenSubject.next(true);
  await shows('Ines Vidal');
  await (await open(inputs)).shows('Rosa Vidal');
});

it('asks before it discards an unfinished trip for a wallet or for newer passes', async () => {
  const { airline, open, openUrl, store } = await start();
  await (await open()).shows('Rosa Vidal');
  await hasSaved();
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  const cart = { journeys: [], passengers: [] };
  store.bookingSubject.next(cart);
  const { page, root, shows } = await open({ cache: 'true' });
  await shows('Add to Google Wallet');
  const press = async (text: string) => {
    const find = () => [...document.querySelectorAll('button')].find((button) => button.textContent.trim() === text);
    (await vi.waitUntil(find, 5000)).click();
  };
  const pull = () => {
    const complete = vi.fn(() => Promise.resolve());
    page.debugElement.query(By.css('ion-refresher')).triggerEventHandler('ionRefresh', { target: { complete } });
    return complete;
  };
  const pulled = pull();
  await press('Keep My Trip');
  await vi.waitFor(() => expect(pulled).toHaveBeenCalled());
  expect([store.snapshot().booking, await retrievals(airline)]).toEqual([cart, 1]);
  [...root.querySelectorAll('button')].find((button) => button.textContent.includes('Google'))!.click();
  await press('Discard and Load');
  await vi.waitFor(() => expect(openUrl).toHaveBeenCalledOnce());
  expect(await retrievals(airline)).toBe(2);
});

it('deletes a saved pass whose flight is no longer part of the trip, and links to the trip', async () => {
  const { journeys, open, openTrip } = await start();
  await (await open()).shows('Rosa Vidal');
  await hasSaved();
  const saved = TestBed.inject(BoardingPassCacheService);
  const record = (await firstValueFrom(saved.getCachedBoardingPass()))!;
  Object.assign(record.flightStatusResult.journey, {
    journeyKey: 'exchanged',
    designator: { ...journeys[0]!.designator, destination: 'MIA' },
  });
  TestBed.inject(StorageService).setItem(AppStorageKey.BoardingPassCache, record);
  saved.refreshCachedBoardingPasses();
  const { root, shows } = await open({ cache: 'true' });
  await shows('This flight is no longer part of your trip');
  await vi.waitFor(() => expect(saved.hasCachedBoardingPass()).toBe(false));
  [...root.querySelectorAll('button')].find((button) => button.textContent.includes('Go to My Trips'))!.click();
  expect(openTrip).toHaveBeenCalledExactlyOnceWith(VIDAL);
});

it('shows the new time on a saved pass whose flight leaves later, and keeps the pass for the flight back', async () => {
  const { airline, connection, journeys, open } = await start();
  const [out, back] = journeys;
  await (await open()).shows('Rosa Vidal');
  await hasSaved();
  const saved = TestBed.inject(BoardingPassCacheService);
  const record = (await firstValueFrom(saved.getCachedBoardingPass()))!;
  saved.cacheBoardingPasses({ ...record, flightStatusResult: { ...record.flightStatusResult, journey: back! } }, journeys);
  await vi.waitFor(() => expect(saved.flights()).toHaveLength(2));

  const newKeys = await airline.postpone('PASSES', 95);
  const { shows } = await open({ cache: 'true', journeyKey: out!.journeyKey });
  await shows('Rosa Vidal');
  await vi.waitFor(() => expect(saved.cachedBoardingPassJourneyKeys()).toEqual([newKeys[0], back!.journeyKey]));
  // When the traveller comes back to the page, the address still has the old key.
  TestBed.inject(CheckInTripInHand).keep({ ...VIDAL, journey: out!.journeyKey, ...knownFlightsOf(out!) });
  await (await open()).shows('Rosa Vidal');
  connection.next({ connected: false });
  await airline.trouble({ operation: 'bookingRetrieve', dropped: true, times: 9 });
  await (await open()).shows('Rosa Vidal');
});

it('shows the new pass when the airline has moved the guests to a flight with another number', async () => {
  const { journeys, open } = await start();
  await (await open()).shows('Rosa Vidal');
  await hasSaved();
  const saved = TestBed.inject(BoardingPassCacheService);
  const record = (await firstValueFrom(saved.getCachedBoardingPass()))!;
  const { journey } = record.flightStatusResult;
  Object.assign(journey, {
    journeyKey: 'old',
    segments: journey.segments.map((segment) => ({ ...segment, identifier: { identifier: '1' } })),
  });
  TestBed.inject(StorageService).setItem(AppStorageKey.BoardingPassCache, record);
  saved.refreshCachedBoardingPasses();
  await vi.waitFor(() => expect(saved.cachedBoardingPassJourneyKeys()).toEqual(['old']));
  const { shows } = await open({ cache: 'true' });
  await vi.waitFor(() => expect(saved.cachedBoardingPassJourneyKeys()).toEqual([journeys[0]!.journeyKey]));
  await shows('Rosa Vidal');
});

it('neither shows nor saves a pass once the traveller has signed out', async () => {
  const { airline, open, store } = await start();
  await airline.trouble({ operation: 'boardingPasses', late: 300 });
  const { shows } = await open();
  await vi.waitFor(async () => expect(await airline.calls('boardingPasses')).toHaveLength(1));
  store.onLogOutSubject.next();
  await shows('Find Your Trip');
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(await firstValueFrom(TestBed.inject(BoardingPassCacheService).getCachedBoardingPass())).toBeNull();
});

it('opens the counter’s page when guests must show their documents first', async () => {
  const { navigate, open } = await start({ ...VIDAL, recordLocator: 'UNSEEN' });
  await open();
  await vi.waitFor(() =>
    expect(navigate).toHaveBeenCalledWith(['/tabs/check-in/unverified-travel-docs'], {
      queryParams: { recordLocator: 'UNSEEN', lastName: 'Vidal' },
    }),
  );
});

it('asks how to go on when there is nothing to show', async () => {
  const { airline, open, openTrip } = await start();
  await airline.trouble({ operation: 'boardingPasses', status: 500, times: 2 });
  await open();
  const press = async (text: string) => {
    const find = () =>
      [...document.querySelectorAll<HTMLElement>('cdk-dialog-container button')].find((each) => each.textContent.trim() === text);
    (await vi.waitUntil(find, 5000)).click();
    await vi.waitFor(() => expect(TestBed.inject(DialogService).openDialogs).toHaveLength(0));
  };
  await press('Try Again');
  await press('Go to My Trips');
  expect(openTrip).toHaveBeenCalledExactlyOnceWith(VIDAL);
});

it('offers the search when neither a check-in nor a saved pass identifies the trip', async () => {
  const { open, store } = await start();
  store.bookingSubject.next(null);
  TestBed.inject(CheckInTripInHand).forget();
  const { root, shows } = await open();
  await shows('Find Your Trip');
  expect(root.querySelector('a')?.getAttribute('href')).toBe('/tabs/check-in/search');
});

it('opens the wallet’s page once the airline has made the passes', async () => {
  const { airline, open, openUrl } = await start();
  const { root, shows } = await open();
  await shows('Add to Google Wallet');
  [...root.querySelectorAll('button')].find((button) => button.textContent.includes('Google'))!.click();
  await vi.waitFor(() => expect(openUrl).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('/partners/wallet/save/PASSES/')));
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(2));
  await vi.waitFor(() => expect(TestBed.inject(DialogService).openDialogs).toHaveLength(0));
});

it('asks for the generation of wallet passes that the station uses, also with saved passes on screen', async () => {
  const { airline, connection, open, openUrl } = await start(VIDAL, { flags: { [FeatureFlag.BoardingPassSigning]: true } });
  await (await open()).shows('Rosa Vidal');
  await hasSaved();
  connection.next({ connected: false });
  const { root, shows } = await open({ cache: 'true' });
  await shows('Add to Google Wallet');
  connection.next({ connected: true });
  [...root.querySelectorAll('button')].find((button) => button.textContent.includes('Google'))!.click();
  await vi.waitFor(() => expect(openUrl).toHaveBeenCalledOnce());
  const [call] = await airline.calls('googleWalletPasses');
  expect(JSON.stringify(call!.body)).toContain('googleWalletPassesKms');
});

it('adds the pass files of all flights to the wallet', async () => {
  const { journeys, open } = await start(VIDAL, { isIos: true });
  const { root, shows } = await open();
  await shows('Add to Apple Wallet');
  const files: string[] = [];
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    files.push(this.href);
  });
  [...root.querySelectorAll('button')].find((button) => button.textContent.includes('Apple'))!.click();
  await vi.waitFor(() => expect(files).toHaveLength(8));
  vi.restoreAllMocks();
  const [pass] = await filesInZip(await (await fetch(files[7]!)).arrayBuffer());
  expect(JSON.parse(new TextDecoder().decode(pass))).toMatchObject({ description: `${stopOf(journeys[0]!)} to CUN` });
});
