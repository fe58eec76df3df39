import { getNextTierName, getTierForPoints, getTierThresholds } from '../loyalty-tiers';

/** The level whose points a member is in, and where it ends. */
export function earnBand(qualifyingPoints: number) {
  const level = getTierForPoints(qualifyingPoints);
  const { currentThreshold, nextThreshold } = getTierThresholds(level);
  return { level, currentLevelMin: currentThreshold, nextLevelMin: nextThreshold, nextLevelName: getNextTierName(level) };
}

/** How much of a band is done, in percent. The last one has no end. */
export const progressPercentage = (points = 0, from = 0, to = 0) => Math.min(100, Math.max(0, ((points - from) / (to - from)) * 100 || 0));

/** The half ring is a little longer, so that its two ends never meet. */
const RING_LENGTH = 266;

/** The dashes that draw so much of the half ring. */
export function ringDashes(percentage: number) {
  const part = percentage / 100;
  return `${RING_LENGTH * part} ${part < 0.05 ? RING_LENGTH * 2 : RING_LENGTH}`;
}

/** A limit in short: "15K". */
export const inThousands = (points?: number) => (points ? `${String(points).slice(0, -3)}K` : '0');
