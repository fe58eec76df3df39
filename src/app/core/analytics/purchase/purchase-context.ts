import type { Booking } from '../../model/booking/booking';
import type { RewardMultiplier, TravelCommerceItem } from '../../model/booking/purchase';
import { calculateBookingPointsEarned } from '../../model/money/points-earned';
import type { SelectedExtras, SelectedHotel } from '../ecommerce/selected-extras';

/** Everything about a purchase except its booking, at the time when the purchase is reported. */
export interface PurchaseContext {
  extras: SelectedExtras | null;
  car?: TravelCommerceItem;
  hotel?: SelectedHotel;
  /** The value of a point. */
  worth: RewardMultiplier;
  /** The chosen payment method; empty for none. */
  paymentMethod: string;
  onUnknownCharge: (error: Error) => void;
}

export const earnedWith = (booking: Booking, { onUnknownCharge }: PurchaseContext) =>
  calculateBookingPointsEarned(booking, 0, onUnknownCharge)?.total ?? 0;
