import { Injectable, signal } from '@angular/core';
import type { LowFareEstimate } from '../../../core/model/low-fares';

/** Keeps what the days around the searched ones cost, for the day strips. */
@Injectable({ providedIn: 'root' })
export class LowFareEstimatesCacheService {
  readonly outboundEstimates = signal<readonly LowFareEstimate[]>([]);
  readonly inboundEstimates = signal<readonly LowFareEstimate[]>([]);

  resetCache() {
    this.outboundEstimates.set([]);
    this.inboundEstimates.set([]);
  }
}
