import type { AncillaryDetail } from '../model/booking/ancillary-differences';
import type { TravelCommerceItem } from '../model/booking/purchase';
import type { HotelBooker } from '../model/hotels/hotel-booker';
import type { StoredHotel } from '../model/hotels/hotel-record';
import type { PaymentType } from '../model/payment/payment-type';

/**
 * How far an extra got: `chosen` until the app orders it, which it does once the flight is paid for. It stays `ordered` as long as nobody
 * knows whether it was sold, for instance because the answer was lost.
 */
export type ExtraState = 'chosen' | 'ordered' | 'bought' | 'refused';

export interface PurchasedExtra {
  state: ExtraState;
  /** In dollars. */
  price: number;
}

export interface PurchasedRoom extends PurchasedExtra {
  /** The hotel with the room, and who will check in. Missing once the traveller has logged out, because it names a guest. */
  stay?: { hotel: StoredHotel; booker: HotelBooker };
  /** The hotel hasn't confirmed the room in time. It may still do so. */
  isLate?: boolean;
}

/**
 * What a traveller buys with one press on Pay, as far as the airline's booking doesn't say it. Made at the press, kept with the sent commit
 * and then with the committed trip. The confirmation, analytics and all messages read only this, because what is still selected in the app
 * may not have been bought.
 */
export interface PurchaseRecord {
  /** Where the airline sends the confirmation. */
  email?: string;
  /** What pays, for analytics. Missing if a travel agent pays later. */
  method?: PaymentType;
  /** Sold with new trips only, by other companies. */
  protection?: PurchasedExtra;
  room?: PurchasedRoom;
  /** The rental car without its driver, for analytics. The airline sells it together with the flight. */
  car?: TravelCommerceItem;
  /** What a change adds to a booked trip. */
  added?: AncillaryDetail[];
}

export const priceIfBought = (extra?: PurchasedExtra) => (extra?.state === 'bought' ? extra.price : 0);

/** Names the hotel and trip protection if they have got this far. */
export const extrasThatAre = (states: readonly ExtraState[], { protection, room }: PurchaseRecord = {}) => [
  ...(room && states.includes(room.state) ? ['hotel'] : []),
  ...(protection && states.includes(protection.state) ? ['trip protection'] : []),
];

/** The same purchase without anything that identifies a guest. */
export const withoutNames = ({ protection, room }: PurchaseRecord): PurchaseRecord => ({
  protection,
  room: room && { ...room, stay: undefined },
});
