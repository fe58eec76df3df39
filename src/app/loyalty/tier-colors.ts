import { LoyaltyTier } from '../core/model/booking/booking-codes';

type Tiers<T> = Readonly<Partial<Record<number, T>>>;

/** Theme classes for showing something in the colours of a member's level. */
export interface TierThemeColors {
  iconFgColor: string;
  bgColor: string;
  borderColor: string;
  selectBenefitLabelColor: string;
  ringColor: string;
}

const memberTheme: TierThemeColors = {
  iconFgColor: 'text-[#02397B]',
  bgColor: 'bg-[#C1DDFF]',
  borderColor: 'border-[#ECF4FF]',
  selectBenefitLabelColor: 'text-[#02397B]',
  ringColor: 'ring-[#ECF4FF]',
};

const themes: Tiers<TierThemeColors> = {
  [LoyaltyTier.Tavry1]: {
    iconFgColor: 'text-[#1F74DF]',
    bgColor: 'bg-[#ECF4FF]',
    borderColor: 'border-[#C1DDFF]',
    selectBenefitLabelColor: 'text-[#0C4D9D]',
    ringColor: 'ring-[#C1DDFF]',
  },
  [LoyaltyTier.Tavry2]: {
    iconFgColor: 'text-[#0D9488]',
    bgColor: 'bg-[#F0FDFA]',
    borderColor: 'border-[#99F6E4]',
    selectBenefitLabelColor: 'text-[#0F766E]',
    ringColor: 'ring-[#99F6E4]',
  },
  [LoyaltyTier.Tavry3]: {
    iconFgColor: 'text-[#E71758]',
    bgColor: 'bg-[#FFF1F3]',
    borderColor: 'border-[#FFCCD7]',
    selectBenefitLabelColor: 'text-[#C30D4A]',
    ringColor: 'ring-[#FFCCD7]',
  },
  [LoyaltyTier.TavryClub]: {
    iconFgColor: 'text-[#DE6518]',
    bgColor: 'bg-[#FEF8EE]',
    borderColor: 'border-[#F9DAAF]',
    selectBenefitLabelColor: 'text-[#B84D16]',
    ringColor: 'ring-[#F9DAAF]',
  },
};

export const tierThemeColors = (tier: number): TierThemeColors => themes[tier] ?? memberTheme;

/** The classes for the disc of a benefit's icon. */
export const iconColors = ({ iconFgColor, bgColor, borderColor }: TierThemeColors) => `${iconFgColor} ${bgColor} ${borderColor}`;

/** The colours of the points gauge for a level. */
export interface GaugeColors {
  border: string;
  text: string;
  /** The colours of the fill from left to right, each with its position in percent. */
  stops: readonly (readonly [color: string, offset: number])[];
}

const memberGauge: GaugeColors = {
  border: '#02397B',
  text: '#02397B',
  stops: [
    ['#001633', 0],
    ['#02397B', 80],
    ['#0C4D9D', 100],
  ],
};

// The text is darker than the level's own colour, which can't be read on white.
const gauges: Tiers<GaugeColors> = {
  [LoyaltyTier.Tavry1]: { border: '#1F74DF', text: '#1F74DF', stops: fromTo('#C1DDFF', '#1F74DF') },
  [LoyaltyTier.Tavry2]: { border: '#10B0A2', text: '#0F766E', stops: fromTo('#99F6E4', '#0D9488') },
  [LoyaltyTier.Tavry3]: { border: '#FF527B', text: '#E71758', stops: fromTo('#FFCCD7', '#FF527B') },
  [LoyaltyTier.TavryClub]: { border: '#F19D4A', text: '#B84D16', stops: [] },
};

function fromTo(from: string, to: string): GaugeColors['stops'] {
  return [
    [from, 0],
    [to, 100],
  ];
}

export const gaugeColors = (tier: number): GaugeColors => gauges[tier] ?? memberGauge;
