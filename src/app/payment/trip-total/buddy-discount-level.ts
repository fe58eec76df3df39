import { BuddyDiscountCode } from '../../core/model/money/buddy-discount-code';

/** The levels whose members can bring a buddy at a reduced fare. */
export type BuddyDiscountLevel = 'tavry2' | 'tavry3' | 'tavryClub';

const levels: Readonly<Partial<Record<string, BuddyDiscountLevel>>> = {
  [BuddyDiscountCode.BD50]: 'tavry3',
  [BuddyDiscountCode.BDAU]: 'tavryClub',
  [BuddyDiscountCode.BD00]: 'tavryClub',
};

export const getBuddyDiscountLevel = (discountCode: string | null | undefined): BuddyDiscountLevel =>
  levels[discountCode ?? ''] ?? 'tavry2';

const colors: Readonly<Record<BuddyDiscountLevel, string>> = {
  tavry2: 'text-teal-600',
  tavry3: 'text-pink-600',
  tavryClub: 'text-orange-600',
};

/** The badge beside a buddy discount, as small as the text around it. */
export const getBuddyDiscountIconClass = (level?: BuddyDiscountLevel | null) => `size-4 ${level ? colors[level] : 'text-gray-500'}`;
