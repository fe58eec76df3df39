import { LoyaltyTier } from '../../../core/model/booking/booking-codes';
import type { ThemeColors } from '../../../ui/icons/theme-colors';
import { themeColors } from '../../../ui/icons/theme-colors';

const themes: Readonly<Partial<Record<number, string>>> = {
  [LoyaltyTier.Tavry2]: 'green',
  [LoyaltyTier.Tavry3]: 'red',
  [LoyaltyTier.TavryClub]: 'gold',
};

/** The name of the colour theme for a level's benefits. */
export const levelTheme = (level: number) => themes[level] ?? 'gray';

export const levelColors = (level: number): ThemeColors => themeColors(levelTheme(level));

/** The same for a level's short code, such as "T2". */
export const themeOfShortCode = (tier: string) => ({ T2: 'green', T3: 'red' })[tier] ?? 'gold';
