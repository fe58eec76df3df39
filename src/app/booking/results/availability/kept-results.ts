import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { LowFareEstimates } from '../low-fares/low-fare-estimates-cache-service';
import type { PricedAvailability } from './search-record';

/** The results of a search in one currency. */
export type Results = Partial<PricedAvailability> & LowFareEstimates;

/** Keeps the latest results in dollars and in points, so that switching between them needs no request. */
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
