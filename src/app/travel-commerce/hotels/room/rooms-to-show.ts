import type { HotelRoom } from '../hotel-room';

const MAX_ALLOWED_ROOMS = 3;

// A room without a price isn't free: it comes last.
const costOf = ({ totalInclusivePrice }: HotelRoom) => totalInclusivePrice || Infinity;

/** All rooms in the partner's ranking if there are only a few, or else the cheapest ones. */
export const roomsToShow = (rooms: readonly HotelRoom[]): readonly HotelRoom[] =>
  rooms.length > MAX_ALLOWED_ROOMS ? [...rooms].sort((a, b) => Math.sign(costOf(a) - costOf(b)) || 0).slice(0, MAX_ALLOWED_ROOMS) : rooms;
