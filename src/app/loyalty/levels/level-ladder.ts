import { getTierLevels } from '../loyalty-tiers';

export const levelInfo = getTierLevels();

const STEP = 69;
/** Within a level the line stops short of the next circle, which is for those who reach it. */
const WITHIN_STEP = 44;

/** The highest level that so many points reach; -1 while they are not known. */
export const currentLevelIndex = (points: number) => levelInfo.findLastIndex(({ threshold }) => points >= threshold);

/** How far the ladder's line is filled, in pixels. */
export function progressLineHeight(points: number) {
  const index = currentLevelIndex(points);
  const [from, to] = [levelInfo[index], levelInfo[index + 1]];
  if (!from) return 0;
  if (!to) return STEP * (levelInfo.length - 1);
  return Math.floor(index * STEP + ((points - from.threshold) / (to.threshold - from.threshold)) * WITHIN_STEP);
}

export function motivationalText(points: number) {
  const index = currentLevelIndex(points);
  if (index <= 0) return "You're on your way! Keep going to unlock the next level.";
  if (index === levelInfo.length - 1) return "Congrats! You've unlocked the highest level and best Tavry Rewards benefits.";
  return `You've reached ${levelInfo[index]!.name}! Keep going to unlock the next level.`;
}
