import { inject, Injectable } from '@angular/core';
import { StoreService } from '../../../core/state/store-service';

/** Remembers what was reported of a booking from a travel agency, so that nothing is reported twice. */
@Injectable({ providedIn: 'root' })
export class OtaTrackingService {
  private readonly otaEventsSent = new Set<string>();

  constructor() {
    inject(StoreService).bookingReset$.subscribe(() => this.resetOtaEvents());
  }

  hasOtaEvent(name: string) {
    return this.otaEventsSent.has(name);
  }

  addOtaEvent(name: string) {
    this.otaEventsSent.add(name);
  }

  resetOtaEvents() {
    this.otaEventsSent.clear();
  }
}
