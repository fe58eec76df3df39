import { getTierLevels } from '../loyalty-tiers';

export const levelInfo = getTierLevels();

const STEP = 69;
/** The ladder's height, in pixels. With large letters, it is higher. */
export const LADDER_HEIGHT = STEP * levelInfo.length;
/** Within a level, the line ends before the next circle. It gets there only when the member reaches the next level. */
const WITHIN_STEP = 44;

/** The position of the highest level reached with these points, or -1 if the points aren't known. */
export const currentLevelIndex = (points: number) => levelInfo.findLastIndex(({ threshold }) => points >= threshold);

/** The filled length of the ladder's line, in pixels. */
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
