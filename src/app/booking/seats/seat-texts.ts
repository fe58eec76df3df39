import type { Passenger } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import type { FlowStep } from '../../core/navigation/flow';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';

// The texts and buttons of the seat page in each of its flows.

/** The traveller's position among the guests and flights. */
export interface SeatTurn {
  flow: Flows;
  passengerIndex: number;
  guestCount: number;
  seatMapIndex: number;
  /** The indexes of the flights that the page shows. */
  viewable: readonly number[];
}

/** Which buttons to show for continuing, going back and leaving. */
export function defineCTAFlags({ flow, passengerIndex, guestCount, seatMapIndex, viewable }: SeatTurn) {
  const [isFirstGuest, isLastGuest] = [passengerIndex === 0, passengerIndex === guestCount - 1];
  const [isFirstFlight, isLastFlight] = [seatMapIndex === viewable[0], seatMapIndex === viewable.at(-1)];
  const canViewFirstContinueToBagsCTA = isFirstGuest && isFirstFlight && (viewable.length > 1 || guestCount > 1);
  const canViewLastContinueToBagsCTA = isLastGuest && isLastFlight;
  return {
    canViewFirstContinueToBagsCTA,
    canViewLastContinueToBagsCTA,
    canViewContinueToBags: !canViewFirstContinueToBagsCTA && !canViewLastContinueToBagsCTA && flow !== Flows.ModifyBooking,
    canViewPreviousFlightCTA: isFirstGuest && seatMapIndex > (viewable[0] ?? -1),
    canViewPreviousGuestCTA: !isFirstGuest,
    canViewNextFlightCTA: isLastGuest && !isLastFlight,
    canViewNextGuestCTA: !isLastGuest,
  };
}

export interface SeatProgress {
  flow: Flows;
  hasChanges: boolean;
  paymentTotal: number;
  /** The guests without a seat on the current flight. */
  missing: readonly Pick<Passenger, 'name'>[];
  needsBags: boolean;
  skipsBags: boolean;
  /** The next step of a flight change. */
  next: FlowStep;
  /** Whether the flight change is being edited again from its summary. */
  toSummary: boolean;
}

export function getContinueButtonText({ flow, hasChanges, paymentTotal, missing, needsBags, skipsBags, next, toSummary }: SeatProgress) {
  switch (flow) {
    case Flows.ModifyBooking:
      return hasChanges && paymentTotal === 0 ? 'Save Changes' : 'Checkout';
    case Flows.QuickEdit:
      return 'Save Changes';
    case Flows.CheckIn:
      return !missing.length && needsBags ? 'Continue to Bags' : 'Continue';
    case Flows.AdjustJourney: {
      const route = typeof next === 'object' ? next.route : '';
      if (route === (AdjustJourneyRoutes.Extras as string)) return 'Continue to Extras';
      if (route === (AdjustJourneyRoutes.Bags as string)) return 'Continue to Bags';
      return toSummary ? 'Save Changes' : 'Checkout';
    }
    default:
      return skipsBags ? 'Continue to Passengers' : 'Continue to Bags';
  }
}

export const getSeatsPageTitle = ({ flow, missing }: Pick<SeatProgress, 'flow' | 'missing'>) =>
  flow === Flows.CheckIn && !missing.length ? 'Review Your Seats' : 'Select Seats';

/** Only shown at check-in. */
export function generateMissingSeatMessage(missing: readonly Pick<Passenger, 'name'>[]) {
  if (!missing.length) return 'Your seats are already selected. You can change your seats below or continue to the next step.';
  const names = missing.map(({ name }) => name?.first ?? '');
  const guests = names.length > 2 ? `${names.length} Guests` : names.join(' or ');
  return `You haven’t selected any seats yet for ${guests}. Select seats now or continue with check in.`;
}

export const familySeatingMessage =
  'Traveling with kids? Enjoy free seats in our blue-highlighted Family Section. Limited availability, not guaranteed.';
