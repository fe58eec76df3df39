import type { Booking } from '../../model/booking/booking';
import type { RewardMultiplier, TravelCommerceItem } from '../../model/booking/purchase';
import { calculateBookingPointsEarned } from '../../model/money/points-earned';
import type { SelectedExtras, SelectedHotel } from '../ecommerce/selected-extras';

/** What belongs to a purchase beside its booking, as it is when the purchase is told of. */
export interface PurchaseContext {
  extras: SelectedExtras | null;
  car?: TravelCommerceItem;
  hotel?: SelectedHotel;
  /** Of a point. */
  worth: RewardMultiplier;
  /** The means of payment chosen; empty for none. */
  paymentMethod: string;
  onUnknownCharge: (error: Error) => void;
}

export const earnedWith = (booking: Booking, { onUnknownCharge }: PurchaseContext) =>
  calculateBookingPointsEarned(booking, 0, onUnknownCharge)?.total ?? 0;
