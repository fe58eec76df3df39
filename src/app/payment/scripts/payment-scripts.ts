import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { AccertifyService } from '../../core/booking/accertify-service';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import { NetworkService } from '../../platform/network/network-service';
import { upliftPayments } from '../pay-monthly/uplift-provider';
import { UpliftService } from '../pay-monthly/uplift-service';
import { ScriptInjectorService } from './script-injector-service';

/** Loads the scripts of the airline's payment partners once the traveller has a trip to pay for. */
@Injectable({ providedIn: 'root' })
export class PaymentScripts {
  private readonly scripts = inject(ScriptInjectorService);
  private readonly uplift = inject(UpliftService);
  private readonly network = inject(NetworkService);
  private readonly isProduction = inject(KVQ_CONFIG).envName === 'production';
  private hasBegun = false;

  constructor() {
    // Created here, because it must be listening before the device's id is reported.
    inject(AccertifyService);
  }

  /** Only the first call has an effect. */
  begin() {
    if (this.hasBegun) return;
    this.hasBegun = true;
    this.uplift.setupUpliftSub();
    this.scripts.injectAllScripts(this.isProduction);
    this.network.offlineToOnline$.subscribe(() => {
      if (!upliftPayments()) this.scripts.reinjectUpliftScript(this.isProduction);
    });
  }
}

/** For every payment page: loads the permanent scripts, and the one that observes the device during a visit. */
export function bringPaymentScripts(entered$: Observable<void>, left$: Observable<void>) {
  const scripts = inject(ScriptInjectorService);
  inject(PaymentScripts).begin();
  entered$.pipe(takeUntilDestroyed()).subscribe(() => scripts.injectAccertifyScript());
  left$.pipe(takeUntilDestroyed()).subscribe(() => scripts.removeAccertifyScript());
}
