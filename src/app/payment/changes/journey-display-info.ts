import type { Journey } from '../../core/model/booking/booking';

/** What a journey's fare and bundle cost, each in the currency that it is priced in. */
export interface FareAndBundleCost {
  fareCost: number;
  farePoints: number;
  bundleCost: number;
  bundlePoints: number;
}

/** One journey among the fares of a payment: its price, or in a change what it costs more or less than before. */
export interface JourneyDisplayInfo {
  /** Of a journey that was removed, as it was booked. */
  journey: Journey;
  journeyIndex: number;
  /** Dollars, with the bundle. */
  totalPrice: number;
  cashPrice: number;
  pointsPrice: number;
  baseFare: number;
  fareAndBundleCost: FareAndBundleCost;
  /** The code of the bundle, or of the fare's class. */
  fareType: string;
  /** The airline has priced the journey anew since it was booked. */
  repriced: boolean;
}
