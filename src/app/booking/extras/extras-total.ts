import { Flows } from '../../core/model/booking/booking-codes';
import { addAmounts } from '../../core/model/money/amounts';
import { inDollars, wholeDollars } from '../../core/model/money/whole-prices';

/** The price of each kind of extra on top of what is already paid; negative for a refund. */
export interface ExtrasPrices {
  pets: number;
  priorityBoarding: number;
  refundableBooking: number;
  /** For cars that are added, changed or cancelled. */
  cars: number;
  hotel: number;
}

/** A hotel is only chosen while the trip is being booked. The choice may still exist afterwards, but isn't part of a later change. */
export function getExtrasTotal(flow: Flows, { pets, priorityBoarding, refundableBooking, cars, hotel }: ExtrasPrices) {
  const hasHotel = flow === Flows.NewBooking || flow === Flows.QuickEdit;
  return addAmounts(pets, priorityBoarding, refundableBooking, cars, hasHotel ? hotel : 0);
}

/** The amount due, or the credit. Partial credits are shown to the cent. */
export function getExtrasAmount(total: number, hasSpoilage: boolean, hasCarOnlyChanges: boolean) {
  if (total >= 0) return wholeDollars(total);
  return hasSpoilage ? `${inDollars(-total)} ${hasCarOnlyChanges ? 'Credit' : 'Partial Credit'}` : `${wholeDollars(total)} Credit`;
}

/** The button's label says where it leads. `leadsToSummary`: the traveller is editing a single page of a flight change. */
export function getContinueButtonText(flow: Flows, total: number, hasChanges: boolean, leadsToSummary = false) {
  switch (flow) {
    case Flows.ModifyBooking:
      return hasChanges && total === 0 ? 'Save Changes' : 'Checkout';
    case Flows.QuickEdit:
      return 'Save Changes';
    case Flows.CheckIn:
      return 'Continue';
    case Flows.AdjustJourney:
      return leadsToSummary ? 'Save Changes' : 'Continue to Checkout';
    default:
      return 'Continue to Checkout';
  }
}
