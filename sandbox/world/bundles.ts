import { A220 } from './aircraft';
import { flexPrice } from './fares';
import type { Journey } from './schedule';
import { distance } from './stations';

export type BundleCode = 'EZU' | 'BZU' | 'AZU' | 'GZU';

/** What a bundle includes besides flexibility: bags and a better seat. */
export const bundleServices: Record<BundleCode, readonly string[]> = {
  EZU: ['COB'],
  BZU: ['COB', 'CB1', 'PECO'],
  AZU: ['COB', 'CB1', 'CB2', 'FRST'],
  // Only the group desk sells this one.
  GZU: [],
};

export const isBundle = (code: string): code is BundleCode => code in bundleServices;

const legsOf = (journey: Journey) => journey.segments.flatMap((segment) => segment.legs);

/** Qirest needs a plane with first class on the way, and is not offered if another large plane on the way has none. */
export function bundlesFor(journey: Journey): BundleCode[] {
  const frames = legsOf(journey).map((leg) => leg.flight.aircraft);
  const hasFirstClass = frames.includes(A220) && !frames.some(({ type, suffix }) => type === A220.type && suffix);
  return hasFirstClass ? ['EZU', 'BZU', 'AZU'] : ['EZU', 'BZU'];
}

/**
 * A bundle's price for one guest on a journey, in cents. In dollars, the fare that bundles are added to already includes Qira. In points
 * there is only one fare, so Qira has its own price.
 */
export function bundlePrice(journey: Journey, code: BundleCode, inPoints: boolean): number {
  const miles = distance(journey.from, journey.to);
  const more = { EZU: 0, BZU: 35 + Math.round(miles / 50), AZU: 85 + Math.round(miles / 14), GZU: 0 };
  return more[code] * 100 + (inPoints ? flexPrice(journey) : 0);
}
