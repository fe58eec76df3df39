import { getNextTierName, getTierForPoints, getTierThresholds } from '../loyalty-tiers';

/** The level for these points, and the points at which it begins and ends. */
export function earnBand(qualifyingPoints: number) {
  const level = getTierForPoints(qualifyingPoints);
  const { currentThreshold, nextThreshold } = getTierThresholds(level);
  return { level, currentLevelMin: currentThreshold, nextLevelMin: nextThreshold, nextLevelName: getNextTierName(level) };
}

/** The progress within a level, in percent. The last level has no end. */
export const progressPercentage = (points = 0, from = 0, to = 0) => Math.min(100, Math.max(0, ((points - from) / (to - from)) * 100 || 0));

/** A little shorter than the half ring, so that the two ends of the dash never meet. */
const RING_LENGTH = 266;

/** The `stroke-dasharray` that fills this much of the half ring. */
export function ringDashes(percentage: number) {
  const part = percentage / 100;
  return `${RING_LENGTH * part} ${part < 0.05 ? RING_LENGTH * 2 : RING_LENGTH}`;
}

/** A limit in short form, such as "15K". */
export const inThousands = (points?: number) => (points ? `${String(points).slice(0, -3)}K` : '0');
