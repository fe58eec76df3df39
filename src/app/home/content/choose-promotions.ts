import type { SecondaryPromo } from '../../core/cms/cms-content';

/** The home page shows one full row of promotions, or none. */
const ROW = 3;

type Random = () => number;

export const pickOne = <T>(items: readonly T[], random: Random): T | undefined => items[Math.floor(random() * items.length)];

function draw<T>(items: readonly T[], count: number, random: Random): T[] {
  const left = [...items];
  return Array.from({ length: Math.min(count, left.length) }, () => left.splice(Math.floor(random() * left.length), 1)).flat();
}

/** Seasonal promotions come first; evergreen ones fill the gaps. */
export function choosePromotions<T extends Pick<SecondaryPromo, 'evergreen'>>(items: readonly T[] | null | undefined, random: Random): T[] {
  if (!items || items.length < ROW) return [];
  const seasonal = items.filter(({ evergreen }) => !evergreen);
  const chosen = seasonal.length > ROW ? draw(seasonal, ROW, random) : seasonal;
  const fillers = items.filter(({ evergreen }) => evergreen);
  return [...chosen, ...draw(fillers, ROW - chosen.length, random)];
}
