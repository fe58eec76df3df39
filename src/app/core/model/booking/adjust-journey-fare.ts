import { addAmounts, subtractAmounts } from '../money/amounts';
import { dateOf } from '../time/calendar-day';
import { DAY } from '../time/time-lengths';

/** A flight can be exchanged for one that leaves at most this many days earlier or later. */
export const EXCHANGE_DAYS = 14;

/** How much more, or less, a guest pays for another flight. */
export interface FareDifferences {
  fareDiff: number;
  bundleDiff: number;
  priceDiff: number;
}

/** `waived`: the change is free. `floorAtZero`: nothing is refunded, since the bundle stays the same. */
export function calculateAdjustJourneyFare(
  waived: boolean,
  paidFare: number,
  newFare: number,
  paidBundle: number,
  newBundle: number,
  floorAtZero = false,
): FareDifferences {
  if (waived) return { fareDiff: 0, bundleDiff: 0, priceDiff: 0 };
  const fareDiff = subtractAmounts(newFare, paidFare);
  const bundleDiff = subtractAmounts(newBundle, paidBundle);
  // Floors the price separately, because a cheaper fare can still make up for a more expensive bundle.
  const floor = (difference: number) => (floorAtZero ? Math.max(difference, 0) : difference);
  return { fareDiff: floor(fareDiff), bundleDiff: floor(bundleDiff), priceDiff: floor(addAmounts(fareDiff, bundleDiff)) };
}

/** Whether the new departure is close enough to the booked one, in calendar days, for a free exchange. */
export function isWithinExchangeWindow(booked: string | null | undefined, chosen: string | null | undefined, allowed: boolean) {
  if (!allowed || !booked || !chosen) return false;
  const [from, to] = [booked, chosen].map((time) => Date.parse(dateOf(time)));
  return Math.abs(to! - from!) <= EXCHANGE_DAYS * DAY;
}
