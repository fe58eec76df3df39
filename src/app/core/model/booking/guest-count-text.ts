import { counted } from '../wording';

/** Such as "2 Guests + 1 Infant". */
export const guestCountText = (guests: number, infants: number) =>
  [guests && counted(guests, 'Guest'), infants && counted(infants, 'Infant')].filter(Boolean).join(' + ');
