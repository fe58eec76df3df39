import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { TestAirline } from '../../../../../testing/airline';
import { signIn } from '../../../../../testing/sign-in';
import { CmsService } from '../../../../core/cms/cms-service';
import { StoreService } from '../../../../core/state/store-service';
import { BrowserService } from '../../../../platform/browser/browser-service';
import { BundleUpgradeState } from './bundle-upgrade-state';
import { CobrandSecondaryPromo } from './cobrand-secondary-promo';

function start(openPage = vi.fn()) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [...airline.providers, { provide: BrowserService, useValue: { openPage } }] });
  return airline;
}

it('counts the upgrades of whoever is signed in, and greets nobody by the name of the traveller before', async () => {
  const airline = start();
  const state = TestBed.inject(BundleUpgradeState);
  expect(state.showReminder()).toBe(false);
  await signIn(airline);
  await vi.waitFor(() => expect(state.showReminder()).toBe(true));
  expect(state.guestName()).toBe('Maya');

  TestBed.inject(StoreService).onLogOutSubject.next();
  expect([state.guestName(), state.upgradeCount()]).toEqual(['', 0]);
});

async function showPromo() {
  const fixture = TestBed.createComponent(CobrandSecondaryPromo);
  const root = fixture.nativeElement as HTMLElement;
  await vi.waitFor(async () => {
    await fixture.whenStable();
    expect(root.textContent).not.toBe('');
  });
  return { fixture, root, text: () => root.textContent.replace(/\s/g, '') };
}

it('offers the card to others, and tells holders what it earns', async () => {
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

it.each([
  ['https://card.example/terms', 1],
  ['javascript:alert(1)', 0],
])('leads to the terms at %s in %i links', async (restrictionLink, links) => {
  const openPage = vi.fn();
  start(openPage);
  const promo = { promoType: 'COBRAND_APPLY', headerTitle: 'Pay less', restrictionText: 'Terms', restrictionLink };
  vi.spyOn(TestBed.inject(CmsService), 'getAvailabilityPromoBannerCollection').mockReturnValue(of([promo as never]));
  const { root } = await showPromo();
  root.querySelectorAll('a').forEach((link) => link.click());
  expect(openPage).toHaveBeenCalledTimes(links);
});
