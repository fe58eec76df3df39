/*
 * Follows the injector's script elements through the test document: when they are added, how
 * often, and what their load events set off. The wallet services are stubs that record the call,
 * and load events are dispatched by hand. The last table checks domainOf, which the pay-monthly
 * loader uses.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { TestFlags } from '../../../testing/test-flags';
import { AccertifyService } from '../../core/booking/accertify-service';
import { PAYMENT_PARTNERS_CONFIG } from '../../core/config/config-tokens';
import { sandboxEnvironment } from '../../core/config/sandbox-environment';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { ApplePayService } from '../wallets/apple-pay-service';
import { GooglePayService } from '../wallets/google-pay-service';
import { domainOf } from './pay-monthly-loader';
import { ScriptInjectorService } from './script-injector-service';

/**
 * An empty page for every route, so that navigation succeeds and the router reports real payment
 * URLs.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class Page {}

const partners = sandboxEnvironment('https://airline.example').paymentPartnersConfig;

function start() {
  // Apple Pay is left out, so it starts switched off and its script has to wait for a later flag
  // update.
  const flags = new TestFlags({ [FeatureFlag.GooglePayWeb]: true, [FeatureFlag.Accertify]: true });
  const loaded: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', component: Page }]),
      flags.provider,
      { provide: PAYMENT_PARTNERS_CONFIG, useValue: partners },
      { provide: ApplePayService, useValue: { notifyScriptLoaded: () => loaded.push('apple') } },
      { provide: GooglePayService, useValue: { notifyScriptLoaded: () => loaded.push('google') } },
    ],
  });
  // Matches the start of the address, because the pay-monthly script carries the account id as a
  // query after it.
  const count = ({ script }: { script: string }) => document.querySelectorAll(`script[src^="${script}"]`).length;
  return { flags, loaded, count, scripts: TestBed.inject(ScriptInjectorService), router: TestBed.inject(Router) };
}

// The tests share one document, so scripts left behind would be counted by the next test.
afterEach(() => document.head.querySelectorAll('script').forEach((script) => script.remove()));

it('adds each wallet’s script once, when the first payment page opens and the wallet is switched on', async () => {
  const { flags, loaded, count, scripts, router } = start();
  scripts.setUpApplePayScript();
  scripts.setUpGooglePayScript();
  await router.navigateByUrl('/tabs/booking/extras');
  expect([count(partners.applePay), count(partners.googlePay)]).toEqual([0, 0]);
  await router.navigateByUrl('/tabs/booking/payment');
  expect([count(partners.applePay), count(partners.googlePay)]).toEqual([0, 1]);
  flags.switch({ [FeatureFlag.ApplePayWeb]: true });
  // Makes the service read the flag again. A payment page has already been opened by now, so the
  // flag was all that Apple Pay still waited for.
  TestBed.inject(StoreService).growthbookUpdatedSubject.next();
  // A second payment page must not add the Google Pay script again.
  await router.navigateByUrl('/tabs/my-trips/trip/modify/payment');
  expect([count(partners.applePay), count(partners.googlePay)]).toEqual([1, 1]);
  document.querySelector(`script[src="${partners.applePay.script}"]`)!.dispatchEvent(new Event('load'));
  expect(loaded).toEqual(['apple']);
});

it('gets the device’s id from the collector, and removes the collector with the page', () => {
  const { count, scripts } = start();
  // Created before the collector loads, so that it is already listening when the id is announced.
  const { accertifyId } = TestBed.inject(AccertifyService);
  const collector = { script: partners.deviceCollectorScript };
  // This collector calls back at once, so the id is known as soon as the load event has been
  // handled.
  vi.stubGlobal('_bcn', { dvc: { getTID: () => 'device 7', onSubmission: (callback: () => void) => callback() } });
  scripts.injectAccertifyScript();
  document.querySelector('script#bcn[dvc=a]')!.dispatchEvent(new Event('load'));
  expect([accertifyId(), count(collector)]).toEqual(['device 7', 1]);
  // Puts a second collector beside the first, so the removal has to find both.
  scripts.injectAccertifyScript();
  scripts.removeAccertifyScript();
  expect(count(collector)).toBe(0);
});

it('announces the pay-monthly provider a moment after it is ready, and replaces its script', () => {
  vi.useFakeTimers();
  const { count, scripts } = start();
  const heard = vi.fn();
  window.addEventListener('upReady', heard, { once: true });
  scripts.injectUpliftScript(true);
  scripts.reinjectUpliftScript(true);
  expect(count(partners.payMonthly)).toBe(1);
  (window as unknown as { upReady: () => void }).upReady();
  // Passing true for production gives a pause of 1000 ms: nothing may be heard at 999, and the
  // event comes with the next one.
  vi.advanceTimersByTime(999);
  expect(heard).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(heard).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

// The port stays part of the result, and a host without a dot has no domain.
it.each([
  ['www.tavroairways.com', 'tavroairways.com'],
  ['localhost:4200', undefined],
  ['a.b.co:8080', 'b.co:8080'],
])('finds the domain of %s', (host, domain) => {
  expect(domainOf(host)).toBe(domain);
});
