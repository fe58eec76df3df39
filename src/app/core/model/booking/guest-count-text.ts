import { counted } from '../wording';

/** Such as "2 Guests, 1 Lap Infant". */
export const guestCountText = (guests: number, infants: number) =>
  [guests && counted(guests, 'Guest'), infants && counted(infants, 'Lap Infant')].filter(Boolean).join(', ');
