/*
 * Puts partner scripts into the document's head, each at its own moment. The pay-monthly script
 * goes in at once, a wallet's script waits for both its feature flag and the first payment page,
 * and the integrity monitor waits for that page alone. The device collector comes and goes as
 * callers ask. Loaded scripts report back through the wallet services or, for the device's id,
 * through an event on the window.
 */
import { inject, Injectable } from '@angular/core';
import { EventType, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { combineLatest, filter, map, startWith, take } from 'rxjs';
import { PAYMENT_PARTNERS_CONFIG } from '../../core/config/config-tokens';
import { FeatureFlag } from '../../core/model/feature-flag';
import type { ReadFlag } from '../../core/model/unread-flags';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ApplePayService } from '../wallets/apple-pay-service';
import { findScript } from '../wallets/find-script';
import { GooglePayService } from '../wallets/google-pay-service';
import { payMonthlyLoader } from './pay-monthly-loader';

/** Observes what happens on the traveller's device, and identifies the device by an id. */
interface DeviceCollector {
  dvc?: { getTID(): string; onSubmission(callback: () => void): void };
}

/**
 * Sets properties, not attributes, which is why `onload` can be a function.
 */
const newScript = (src: string, attributes: Partial<HTMLScriptElement> = {}) =>
  Object.assign(document.createElement('script'), { src, ...attributes });

/** Adds the scripts of the airline's payment partners, each when it is first needed. */
@Injectable({ providedIn: 'root' })
export class ScriptInjectorService {
  private readonly config = inject(PAYMENT_PARTNERS_CONFIG);
  private readonly router = inject(Router);
  private readonly flags = inject(FeatureFlagService);
  private readonly flagsChanged$ = inject(StoreService).growthbookUpdated$;
  private readonly applePay = inject(ApplePayService);
  private readonly googlePay = inject(GooglePayService);
  private readonly isNative = Capacitor.isNativePlatform();

  /**
   * The element added last, kept so that it can be taken out again.
   */
  private payMonthly?: HTMLScriptElement;

  injectAllScripts(isProduction: boolean) {
    this.injectUpliftScript(isProduction);
    if (isProduction) this.setupDomdogScriptInjection();
    this.setUpApplePayScript();
    this.setUpGooglePayScript();
  }

  injectUpliftScript(isProduction: boolean) {
    const { script, accountId } = this.config.payMonthly;
    // The pause is how long "upReady" is held back once the provider is ready: 1000 ms in
    // production, 2500 ms elsewhere.
    this.payMonthly = payMonthlyLoader(script, accountId, isProduction ? 1000 : 2500);
    document.head.append(this.payMonthly);
  }

  removeUpliftScript() {
    this.payMonthly?.remove();
  }

  /**
   * The old element must go first, because injecting overwrites the only reference to it. The
   * command function on the window stays, and gets a new "create" command.
   */
  reinjectUpliftScript(isProduction: boolean) {
    this.removeUpliftScript();
    this.injectUpliftScript(isProduction);
  }

  /** For a visit to a payment page. */
  injectAccertifyScript() {
    // Read anew for each visit; unlike the wallets, the collector doesn't wait for a flag that is
    // switched on later.
    if (!this.flags.isEnabledSync(FeatureFlag.Accertify)) return;
    const script = newScript(this.config.deviceCollectorScript, {
      type: 'text/javascript',
      id: 'bcn',
      onload: () => this.onAccertifyLoad(),
    });
    // Script elements have no `dvc` property, so it has to be set as an attribute.
    script.setAttribute('dvc', 'a');
    document.head.append(script);
  }

  removeAccertifyScript() {
    // Cuts the file name off, so that "…/a/b.js" becomes "…/a/", and every script in the head from
    // that folder is removed. `script.src` reads as an absolute address, so the configured one
    // must be absolute, too.
    const folder = this.config.deviceCollectorScript.replace(/[^/]*$/, '');
    document.head.querySelectorAll('script').forEach((script) => script.src.startsWith(folder) && script.remove());
  }

  onAccertifyLoad() {
    const collector = (window as { _bcn?: DeviceCollector })._bcn?.dvc;
    // The id is read when the collector calls back, not when its script loads. Without a collector
    // on the window, no event is sent.
    collector?.onSubmission(() => window.dispatchEvent(new CustomEvent('accertifyReady', { detail: { accertifyId: collector.getTID() } })));
  }

  setupDomdogScriptInjection() {
    const { integrityMonitorScript } = this.config;
    if (!integrityMonitorScript) return;
    this.firstPayment$().subscribe(() => document.head.append(newScript(integrityMonitorScript, { async: true, type: 'text/javascript' })));
  }

  setUpApplePayScript() {
    this.onceWanted(this.isNative ? FeatureFlag.ApplePay : FeatureFlag.ApplePayWeb, () => {
      const onload = () => this.applePay.notifyScriptLoaded();
      document.head.append(newScript(this.config.applePay.script, { crossOrigin: 'anonymous', onload }));
    });
  }

  setUpGooglePayScript() {
    // On iOS no script is added, whatever the flags say.
    if (Capacitor.getPlatform() === 'ios') return;
    this.onceWanted(this.isNative ? FeatureFlag.GooglePayMobile : FeatureFlag.GooglePayWeb, () => {
      const { script } = this.config.googlePay;
      // The plugin may already have added it.
      if (findScript(script)) return;
      document.head.append(newScript(script, { async: true, onload: () => this.googlePay.notifyScriptLoaded() }));
    });
  }

  private onceWanted(flag: ReadFlag, add: () => void) {
    // Checks the flag at once and again after each update, until it is on. Switching it off later
    // changes nothing.
    const isOn$ = this.flagsChanged$.pipe(
      startWith(undefined),
      filter(() => this.flags.isEnabledSync(flag)),
      take(1),
    );
    // The flag and the page may come in either order. Both streams end after one value, so `add`
    // runs at most once and nothing needs to be unsubscribed.
    combineLatest([isOn$, this.firstPayment$()]).subscribe(add);
  }

  /** Emits once the traveller opens a payment page for the first time, or is already on one. */
  private firstPayment$() {
    // The router's current URL comes first, for a traveller who is already on a payment page.
    // After that, addresses count as they are after redirects.
    return this.router.events.pipe(
      filter((event) => event.type === EventType.NavigationEnd),
      map(({ urlAfterRedirects }) => urlAfterRedirects),
      startWith(this.router.url),
      filter((url) => url.includes('/payment')),
      take(1),
    );
  }
}
