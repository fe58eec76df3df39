export interface PointValue {
  /** Dollars per point; null if nothing was paid in points. */
  multiplier: number | null;
  rateSource: 'provided' | 'default' | null;
}

/** The value of a point in this purchase, truncated to four decimals. */
export function getRewardMultiplier(isPointsBooking: boolean, monetary: number, points: number, charges = 0): PointValue {
  if (!isPointsBooking) return { multiplier: null, rateSource: null };
  if (!monetary || !points || charges <= 0) return { multiplier: 0.01, rateSource: 'default' };
  // Divides last, so that 321 dollars for 10,000 points give 0.0321, not 0.032.
  return { multiplier: Math.floor(Math.round((monetary + charges) * 10_000) / points) / 10_000, rateSource: 'provided' };
}
