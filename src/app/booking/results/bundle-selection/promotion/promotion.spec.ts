/*
 * Tests the state behind the upgrade reminder and the credit card promotion against a simulated
 * airline. Each test first calls start, which sets up the providers, and only then injects
 * services or creates the component. Status changes are pushed through the subjects of
 * StoreService, and the tests wait until the signals or the page have caught up.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { TestAirline } from '../../../../../testing/airline';
import { signIn } from '../../../../../testing/sign-in';
import { CmsService } from '../../../../core/cms/cms-service';
import { StoreService } from '../../../../core/state/store-service';
import { BrowserService } from '../../../../platform/browser/browser-service';
import { BundleUpgradeState } from './bundle-upgrade-state';
import { CobrandSecondaryPromo } from './cobrand-secondary-promo';

/**
 * Must run before the first inject, because TestBed can't be configured afterwards. The fake
 * browser has only openPage, which a test can pass in to count the calls.
 */
function start(openPage = vi.fn()) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [...airline.providers, { provide: BrowserService, useValue: { openPage } }] });
  return airline;
}

it("counts the signed-in member's upgrades, and forgets the member's name and upgrades at logout", async () => {
  const airline = start();
  const state = TestBed.inject(BundleUpgradeState);
  expect(state.showReminder()).toBe(false);
  await signIn(airline);
  await vi.waitFor(() => expect(state.showReminder()).toBe(true));
  expect(state.guestName()).toBe('Maya');

  TestBed.inject(StoreService).onLogOutSubject.next();
  // Checked without waiting: logout has to clear both values synchronously.
  expect([state.guestName(), state.upgradeCount()]).toEqual(['', 0]);
});

/**
 * Waits until the promotion has loaded, as the element is empty before. The returned text is a
 * function, so that it reads the current page on each call, and it drops all whitespace, which
 * makes the expectations independent of the template's line breaks.
 */
async function showPromo() {
  const fixture = TestBed.createComponent(CobrandSecondaryPromo);
  const root = fixture.nativeElement as HTMLElement;
  await vi.waitFor(async () => {
    await fixture.whenStable();
    expect(root.textContent).not.toBe('');
  });
  return { fixture, root, text: () => root.textContent.replace(/\s/g, '') };
}

it('advertises the card to others, and its benefits to card holders', async () => {
  start();
  const { fixture, text } = await showPromo();
  expect(text()).toContain('Earna$100StatementCredit+50,000TavroPoints');

  TestBed.inject(StoreService).isCardHolderSubject.next(true);
  await vi.waitFor(async () => {
    await fixture.whenStable();
    expect(text()).toContain('Freecheckedbag');
  });
  expect(text()).not.toContain('Earna');
});

// The second number is how many links should open the terms. The https address is expected to open
// once, while the javascript: address must not produce a working link.
it.each([
  ['https://card.example/terms', 1],
  ['javascript:alert(1)', 0],
])('links to the terms at %s in %i places', async (restrictionLink, links) => {
  const openPage = vi.fn();
  start(openPage);
  const promo = { promoType: 'COBRAND_APPLY', headerTitle: 'Pay less', restrictionText: 'Terms', restrictionLink };
  // Replaced before the component is created, because the component subscribes to the promotions
  // while it is constructed.
  vi.spyOn(TestBed.inject(CmsService), 'getAvailabilityPromoBannerCollection').mockReturnValue(of([promo as never]));
  const { root } = await showPromo();
  root.querySelectorAll('a').forEach((link) => link.click());
  expect(openPage).toHaveBeenCalledTimes(links);
});
