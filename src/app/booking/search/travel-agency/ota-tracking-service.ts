import { inject, Injectable } from '@angular/core';
import { StoreService } from '../../../core/state/store-service';

/** Remembers which events of a travel agency's booking have been reported, so that none is reported twice. */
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
