import { A220 } from './aircraft';
import { flexPrice } from './fares';
import type { Journey } from './schedule';
import { distance } from './stations';

export type BundleCode = 'EZU' | 'BZU' | 'AZU';

/** What a bundle holds beside the freedom to change: bags and a better seat. */
export const bundleServices: Record<BundleCode, readonly string[]> = {
  EZU: ['COB'],
  BZU: ['COB', 'CB1', 'PECO'],
  AZU: ['COB', 'CB1', 'CB2', 'FRST'],
};

export const isBundle = (code: string): code is BundleCode => code in bundleServices;

const legsOf = (journey: Journey) => journey.segments.flatMap((segment) => segment.legs);

/** Qirest needs a plane with first class on the way, and none of the large ones without. */
export function bundlesFor(journey: Journey): BundleCode[] {
  const frames = legsOf(journey).map((leg) => leg.flight.aircraft);
  const hasFirstClass = frames.includes(A220) && !frames.some(({ type, suffix }) => type === A220.type && suffix);
  return hasFirstClass ? ['EZU', 'BZU', 'AZU'] : ['EZU', 'BZU'];
}

/**
 * A bundle's price for one guest on a journey, in cents. The dollar fare under the bundles holds Qira already;
 * a fare in points is the same for all, so there Qira has a price of its own.
 */
export function bundlePrice(journey: Journey, code: BundleCode, inPoints: boolean): number {
  const miles = distance(journey.from, journey.to);
  const more = { EZU: 0, BZU: 35 + Math.round(miles / 50), AZU: 85 + Math.round(miles / 14) };
  return more[code] * 100 + (inPoints ? flexPrice(journey) : 0);
}
