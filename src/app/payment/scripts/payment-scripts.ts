import { inject, Injectable } from '@angular/core';
import { AccertifyService } from '../../core/booking/accertify-service';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import { NetworkService } from '../../platform/network/network-service';
import { upliftPayments } from '../pay-monthly/uplift-provider';
import { UpliftService } from '../pay-monthly/uplift-service';
import { ScriptInjectorService } from './script-injector-service';

/** Brings along those who take payments with the airline, once somebody has a trip to pay for. */
@Injectable({ providedIn: 'root' })
export class PaymentScripts {
  private readonly scripts = inject(ScriptInjectorService);
  private readonly uplift = inject(UpliftService);
  private readonly network = inject(NetworkService);
  private readonly isProduction = inject(KVQ_CONFIG).envName === 'production';
  private hasBegun = false;

  constructor() {
    // It must listen before the device's id is told.
    inject(AccertifyService);
  }

  /** Does it once, however often it is called. */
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
