import type { PriceCheckAnswer } from '../../core/model/hotels/hotel-record';
import { getPricing } from './hotel-rates';
import type { HotelRoom } from './hotel-room';

/** Whether a room is still available at its price. */
export type PriceCheckResult = { status: string; data: PriceCheckAnswer } & (
  | { isAvailable: true; bookingLink: string | undefined }
  | { isAvailable: false; message: string }
  | { isAvailable: false; newPrice: number; oldPrice: number }
);

export const bookingLinkOf = ({ links }: PriceCheckAnswer) => links?.book?.href ?? undefined;

export function readPriceCheck(data: PriceCheckAnswer, room: HotelRoom | null | undefined): PriceCheckResult {
  const status = data.status ?? '';
  if (status === 'available') return { isAvailable: true, status, data, bookingLink: bookingLinkOf(data) };
  if (status === 'sold_out') {
    return { isAvailable: false, status, data, message: 'Hotel is sold out for the selected dates and occupancy.' };
  }
  const newPrice = getPricing(data).total;
  // A missing price must not look like a free room.
  if (!newPrice) throw new Error('The price check returned no price');
  return { isAvailable: false, status, data, newPrice, oldPrice: room?.pricing.total ?? 0 };
}
