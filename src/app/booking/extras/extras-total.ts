import { Flows } from '../../core/model/booking/booking-codes';
import { addAmounts } from '../../core/model/money/amounts';
import { wholeDollars } from '../../core/model/money/whole-prices';

/** What each kind of extra costs beyond what is paid; below 0 money comes back. */
export interface ExtrasPrices {
  pets: number;
  priorityBoarding: number;
  refundableBooking: number;
  /** Of cars that are added or changed, and of one that is given up. */
  cars: number;
  hotel: number;
}

/** A hotel is chosen while the trip is being bought. Afterwards the choice may still be there, but belongs to no change. */
export function getExtrasTotal(flow: Flows, { pets, priorityBoarding, refundableBooking, cars, hotel }: ExtrasPrices) {
  const hasHotel = flow === Flows.NewBooking || flow === Flows.QuickEdit;
  return addAmounts(pets, priorityBoarding, refundableBooking, cars, hasHotel ? hotel : 0);
}

const exact = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** What is to pay, or that money comes back. Where only a part of it does, it is told to the cent. */
export function getExtrasAmount(total: number, hasSpoilage: boolean, hasCarOnlyChanges: boolean) {
  if (total >= 0) return wholeDollars(total);
  return hasSpoilage ? `${exact.format(-total)} ${hasCarOnlyChanges ? 'Credit' : 'Partial Credit'}` : `${wholeDollars(total)} Credit`;
}

/** Names where the button leads to. `leadsToSummary`: one page of a change is being edited once more. */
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
