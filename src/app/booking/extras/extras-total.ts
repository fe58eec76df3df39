import { Flows } from '../../core/model/booking/booking-codes';
import { addAmounts } from '../../core/model/money/amounts';
import { isInTheMaking } from '../../core/navigation/flow';

/** The prices of extras on top of what is already paid; negative for a refund. */
export interface ExtrasPrices {
  services: readonly number[];
  /** For cars that are added, changed or cancelled. */
  cars: number;
  hotel: number;
}

/** A hotel is only chosen while the trip is being booked. The choice may still exist afterwards, but isn't part of a later change. */
export function getExtrasTotal(flow: Flows, { services, cars, hotel }: ExtrasPrices) {
  return addAmounts(...services, cars, isInTheMaking(flow) ? hotel : 0);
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
