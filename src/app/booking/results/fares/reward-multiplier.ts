export interface PointValue {
  /** Dollars for one point; null when nothing was paid in points. */
  multiplier: number | null;
  rateSource: 'provided' | 'default' | null;
}

/** What a point was worth in this purchase: cut to four decimals, not rounded. */
export function getRewardMultiplier(isPointsBooking: boolean, monetary: number, points: number, charges = 0): PointValue {
  if (!isPointsBooking) return { multiplier: null, rateSource: null };
  if (!monetary || !points || charges <= 0) return { multiplier: 0.01, rateSource: 'default' };
  // Divided last: 321 dollars for 10,000 points are 0.0321 each, not 0.032.
  return { multiplier: Math.floor(Math.round((monetary + charges) * 10_000) / points) / 10_000, rateSource: 'provided' };
}
