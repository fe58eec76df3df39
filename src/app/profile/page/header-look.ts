import { LoyaltyTier } from '../../core/model/booking/booking-codes';

interface HeaderLook {
  label: string;
  /** The gradient's first colour, which fills most of the width, and its last. */
  colors: readonly [string, string];
  divider: string;
  text: string;
  /** The background of the white "i" that opens a hint. */
  info: string;
  picture: string;
}

const DARK = '#030712';
const MEMBER_PICTURE = '/assets/images/loyalty-header-background-member.svg';

const looks: Readonly<Record<LoyaltyTier, HeaderLook>> = {
  [LoyaltyTier.Member]: {
    label: 'Member',
    colors: ['#02397B', '#001633'],
    divider: '#001633',
    text: '#fff',
    info: '#4E86CC',
    picture: MEMBER_PICTURE,
  },
  [LoyaltyTier.Tavry1]: {
    label: 'Tavry 1',
    colors: ['#95C5FF', '#1F74DF'],
    divider: '#1F74DF',
    text: DARK,
    info: DARK,
    picture: MEMBER_PICTURE,
  },
  [LoyaltyTier.Tavry2]: {
    label: 'Tavry 2',
    colors: ['#99F6E4', '#10B0A2'],
    divider: '#0D9488',
    text: DARK,
    info: DARK,
    picture: MEMBER_PICTURE,
  },
  [LoyaltyTier.Tavry3]: {
    label: 'Tavry 3',
    colors: ['#FFA1B6', '#FF527B'],
    divider: '#FF527B',
    text: DARK,
    info: DARK,
    picture: MEMBER_PICTURE,
  },
  [LoyaltyTier.TavryClub]: {
    label: 'Tavry Club',
    colors: ['#F9DAAF', '#F19D4A'],
    divider: '#F19D4A',
    text: DARK,
    info: DARK,
    picture: '/assets/images/loyalty-header-background-club.svg',
  },
};

/** The header's design for a loyalty level. An unknown level gets that of the lowest. */
export const headerLookOf = (level: number | null | undefined): HeaderLook =>
  (looks as Partial<Record<number, HeaderLook>>)[level ?? -1] ?? looks[LoyaltyTier.Member];
