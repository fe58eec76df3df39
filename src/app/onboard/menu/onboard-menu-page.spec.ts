/*
 * Runs the real menu page against a fake browser and a fake connection to the aircraft. It pushes
 * offers and flights through subjects, taps the button for the card and looks at which links were
 * opened. At the end it compares the ids of the tabs with those in the page.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { enterPage } from '../../../testing/page-visit';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { OnboardMenuComponent } from './onboard-menu-page';

it('sends applicants for the card to the site that their network can reach, and only while there is an offer', async () => {
  // Emits nothing by itself, so the page regards itself as off board until the test sends a
  // flight.
  const flight = new Subject<object | null>();
  const openPage = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      { provide: AnalyticsService, useValue: {} },
      { provide: BrowserService, useValue: { openPage } },
      { provide: OnboardNetworkService, useValue: { getOnboardProgressInfo: () => flight } },
    ],
  });
  // ScrollTabs scrolls its strip while the page renders; the stub keeps the test independent of
  // whether its DOM can scroll.
  Element.prototype.scrollTo = vi.fn();
  const fixture = TestBed.createComponent(OnboardMenuComponent);
  await enterPage(fixture);
  const page = fixture.nativeElement as HTMLElement;
  const learnMore = () => [...page.querySelectorAll('button')].find(({ textContent }) => textContent === 'Learn More');
  expect(learnMore()).toBeUndefined();

  const offer = {
    termsAndConditionsUrl: 'https://bank.test/terms',
    applyNowUrl: 'https://bank.test/',
    inflightApplyUrl: 'https://air.test/',
  };
  TestBed.inject(StoreService).barclaysOfferingSubject.next(offer);
  await fixture.whenStable();
  learnMore()!.click();
  // No wait is needed here, because the page picks the link at the moment of the tap.
  flight.next({ flightId: 'one' });
  learnMore()!.click();
  expect(openPage.mock.calls).toEqual([['https://bank.test/'], ['https://air.test/']]);
  // On board without a link for the aircraft, the button remains but a tap opens nothing, so the
  // count stays at two.
  TestBed.inject(StoreService).barclaysOfferingSubject.next({ ...offer, inflightApplyUrl: null });
  await fixture.whenStable();
  learnMore()!.click();
  expect(openPage).toHaveBeenCalledTimes(2);

  // Every tab has its section.
  const tabs = [...page.querySelectorAll('shared-scroll-tabs button')].map(({ id }) => id.replace(/-btn$/, ''));
  // A tab's button has the id of its section plus '-btn': 'soda-juice-btn' belongs to
  // 'soda-juice'.
  expect(tabs.filter((id) => !page.querySelector(`[id="${id}"]`))).toEqual([]);
  expect(tabs).toHaveLength(7);
});
