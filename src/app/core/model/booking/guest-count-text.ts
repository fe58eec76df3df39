const counted = (count: number, one: string) => (count ? `${count} ${one}${count === 1 ? '' : 's'}` : '');

/** Such as "2 Guests, 1 Lap Infant". */
export const guestCountText = (guests: number, infants: number) =>
  [counted(guests, 'Guest'), counted(infants, 'Lap Infant')].filter(Boolean).join(', ');
