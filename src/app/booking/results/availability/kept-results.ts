import type { LowFareEstimate } from '../../../core/model/low-fares';
import { LoyaltyFilter } from '../../../core/model/request-codes';
import type { PricedAvailability } from './cardholder-service';

/** What a search found in one currency. */
export interface Results extends Partial<PricedAvailability> {
  /** What the days around cost. */
  outboundLowFares?: readonly LowFareEstimate[];
  inboundLowFares?: readonly LowFareEstimate[];
}

/** Keeps the last results in dollars and in points, so that switching between them asks nothing. */
export class KeptResults {
  private readonly results = new Map<boolean, Results>();

  in(loyalty: LoyaltyFilter): Results {
    return this.results.get(loyalty === LoyaltyFilter.PointsOnly) ?? {};
  }

  keep(loyalty: LoyaltyFilter, found: Results) {
    this.results.set(loyalty === LoyaltyFilter.PointsOnly, { ...this.in(loyalty), ...found });
  }

  clear() {
    this.results.clear();
  }
}
