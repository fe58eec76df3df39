/*
 * Runs the landing page and the card promotion against a simulated airline. The start function
 * prepares that world and returns the lists in which stubbed services record messages and opened
 * pages. The page tests enter the page, wait for the text of the wifi tile, tap it where needed,
 * and leave at the end, which stops the progress polling that began on entry.
 */
import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { knowTheWorld, takeOnBoard } from '../../../testing/on-board';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { AuthService } from '../../core/identity/auth-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { CardPromotion } from './card-promotion';
import { WifiLandingPage } from './wifi-landing-page';

async function start({ isWaived = true } = {}) {
  const airline = new TestAirline();
  // Has to happen before the services are created, so that they read the shorter delay from the
  // configuration.
  Object.assign(airline.environment.viasatConfig, { pollingDelayMilliseconds: 400 });
  const flags = new TestFlags({ [FeatureFlag.WaiveWifiFee]: isWaived });
  const told: string[] = [];
  const opened: string[] = [];
  // Plain and sticky notifications end up in the same list, so a test counts messages of both
  // kinds.
  const tell = (text: string) => told.push(text);
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      flags.provider,
      recordEvents().provider,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      { provide: AuthService, useValue: {} },
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn() } },
      { provide: BrowserService, useValue: { openPage: (url: string) => opened.push(url) } },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected: true }) } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
    ],
  });
  // The providers must be complete by now, because TestBed can't be configured any more once
  // something has been injected.
  const store = knowTheWorld();
  await signIn(airline, 'grace@tavro.example');
  await takeOnBoard(airline, 'FLYING');
  return { airline, flags, store, told, opened };
}

const tileOf = ({ nativeElement }: ComponentFixture<unknown>) =>
  (nativeElement as HTMLElement).querySelector<HTMLButtonElement>('.tc-buy-wifi-button')!;

it('requests free wifi once without selling any, and offers another try', async () => {
  const { airline, told } = await start();
  // The request for devices fails twice, yet the expectations below allow a single message.
  await airline.trouble({ operation: 'v1/devices', status: 503, times: 2 });
  const fixture = TestBed.createComponent(WifiLandingPage);
  const tile = () => tileOf(fixture);
  await enterPage(fixture);
  await vi.waitFor(() => expect(tile().textContent).toContain('Retry Connection'));
  expect(told).toEqual(['There was an error connecting you to the internet. Please retry in a few minutes.']);
  tile().click();
  await vi.waitFor(() => expect(tile().textContent).toContain('Connected'));
  // Still one message: the second attempt succeeded and added none.
  expect(told).toHaveLength(1);
  expect(await airline.calls('addSsrs')).toEqual([]);
  await leavePage(fixture);
});

it('gives free wifi as soon as the first flags allow it, even if a price was shown before', async () => {
  const { airline, flags, store } = await start({ isWaived: false });
  const fixture = TestBed.createComponent(WifiLandingPage);
  await enterPage(fixture);
  await vi.waitFor(() => expect(tileOf(fixture).textContent).toContain('$8.00'));
  // Switching the flag alone tells the page nothing. The page reads it again when the store
  // announces new flags, which the next line does.
  flags.switch({ [FeatureFlag.WaiveWifiFee]: true });
  store.growthbookUpdatedSubject.next();
  await vi.waitFor(() => expect(tileOf(fixture).textContent).toContain('Connected'));
  expect(await airline.calls('addSsrs')).toEqual([]);
  await leavePage(fixture);
});

it('lets go of wifi that was added after the traveller has left, and then opens no payment on return', async () => {
  const { airline, store } = await start({ isWaived: false });
  const fixture = TestBed.createComponent(WifiLandingPage);
  await enterPage(fixture);
  await vi.waitFor(() => expect(tileOf(fixture).textContent).toContain('$8.00'));
  // Delays the answer, so that the traveller can leave between the tap and the end of the sale.
  await airline.trouble({ operation: 'addSsrs', late: 300 });
  tileOf(fixture).click();
  await vi.waitFor(() => expect(store.snapshot().booking).not.toBeNull());
  await leavePage(fixture);
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(2));
  // Waited for separately, because the store may be emptied a little later than the request is
  // recorded.
  await vi.waitFor(() => expect(store.snapshot().booking).toBeNull());
  // Watches from here on, so navigation before the return doesn't count. Seeing the price again
  // shows that the check has finished before the expectation runs.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl');
  await enterPage(fixture);
  await vi.waitFor(() => expect(tileOf(fixture).textContent).toContain('$8.00'));
  expect(navigate).not.toHaveBeenCalled();
  await leavePage(fixture);
});

// The parameter is joined with & if the link already has a query, as in ?offer=1, and with ? if it
// has none. A link with another scheme than a web page's leaves the list empty.
it.each([
  ['https://bank.example/apply?offer=1', ['https://bank.example/apply?offer=1&employeenumber=TQ0017']],
  ['https://bank.example/apply', ['https://bank.example/apply?employeenumber=TQ0017']],
  ['javascript:alert(1)', []],
])('opens the card’s page %s only if it is a web page', async (link, pages) => {
  const { opened } = await start();
  // Resolves on completion alone, so apply must also complete for the link that it doesn't open.
  // Otherwise the test would time out.
  await new Promise<void>((complete) => TestBed.inject(CardPromotion).apply(link).subscribe({ complete }));
  expect(opened).toEqual(pages);
});
