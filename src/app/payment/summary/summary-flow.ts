import type { Params } from '@angular/router';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { getEditJourneyInfo } from '../../core/model/flights/journey-restrictions';
import { lostFlightText } from '../../core/model/flights/lost-flight';
import { isInTheMaking } from '../../core/navigation/flow';
import {
  AdjustJourneyRoutes,
  MobileAcknowledgeChangesRoutes,
  MobileBookingRoutes,
  MobileCheckInRoutes,
  MobileModifyRoutes,
} from '../../core/navigation/routes';
import type { PurchaseKind } from './purchase-icon';

/** What a page's summary shows, according to the page's address. */
export function parseSummaryQueryParams({ flow = '', showExistingCharges, showFareDiff }: Params) {
  const shown = (flow || Flows.NewBooking) as Flows;
  return {
    flow: shown,
    showAllUi: isInTheMaking(shown) || shown === Flows.AdjustJourney || showExistingCharges === 'true',
    showDifference: shown === Flows.AdjustJourney || showFareDiff === 'true',
  };
}

/** The parts of the summary that each flow shows. A page can ask for more. */
export function summaryBlocks(flow: Flows) {
  const isNew = isInTheMaking(flow);
  const isAdjusting = flow === Flows.AdjustJourney;
  return {
    guests: isNew,
    fareCharges: isNew || isAdjusting,
    // In a new booking everything is a change, so these cards would only repeat the rest.
    edits: !isNew && !isAdjusting,
  };
}

const PAGES: Partial<Record<Flows, Partial<Record<PurchaseKind, string>>>> = {
  [Flows.AdjustJourney]: { bags: AdjustJourneyRoutes.Bags, seats: AdjustJourneyRoutes.Seats, extras: AdjustJourneyRoutes.Extras },
  [Flows.ModifyBooking]: { bags: MobileModifyRoutes.Bags, seats: MobileModifyRoutes.Seats, extras: MobileModifyRoutes.Extras },
  [Flows.CheckIn]: { bags: MobileCheckInRoutes.Bags, seats: MobileCheckInRoutes.Seats },
  [Flows.AcknowledgeChange]: { extras: MobileAcknowledgeChangesRoutes.Extras },
};
const NEW_BOOKING_PAGES = {
  bags: MobileBookingRoutes.Bags,
  seats: MobileBookingRoutes.Seats,
  extras: MobileBookingRoutes.Extras,
  passengers: MobileBookingRoutes.Passengers,
  hotels: MobileBookingRoutes.Hotels,
};

/** Tells a page that the traveller is changing only this step, so that it leads straight back and leaves the other steps alone. */
const ONCE_MORE: Partial<Record<Flows, Params>> = {
  [Flows.AdjustJourney]: { toSummaryPage: true },
  // Null removes it from the address.
  [Flows.CheckIn]: { needsBags: null },
};

/** Whether the traveller can change this purchase before paying. A booked trip stays in its own flow, which may have no page for it. */
export const canEdit = (kind: PurchaseKind, flow: Flows) => !PAGES[flow] || kind in PAGES[flow];

/**
 * The journeys whose bags and seats the traveller can edit from a summary. `named` is the journey in the summary's address, and comes first.
 * Another one can join a change of it if it is still open, but not a check-in.
 */
export function getEditableJourneys(booking: Booking, committed: Booking | null, flow: Flows, named?: string): Journey[] {
  const isNamed = ({ journeyKey }: Journey) => journeyKey === named;
  const journeys = [...booking.journeys].sort((a, b) => Number(isNamed(b)) - Number(isNamed(a)));
  const isOpen = (journey: Journey) => getEditJourneyInfo(journey, null).canEdit && !lostFlightText(journey, null);
  switch (flow) {
    case Flows.CheckIn:
      return journeys.filter(isNamed);
    case Flows.ModifyBooking:
      return journeys.filter((journey) => isNamed(journey) || isOpen(journey));
    case Flows.AdjustJourney:
      return journeys.filter(({ journeyKey }) => !committed?.journeys.some((each) => each.journeyKey === journeyKey));
    default:
      return journeys;
  }
}

/** The page on which the traveller can change a step before paying. The page begins with the journey, if there is one. */
export function quickEditAddress(
  step: PurchaseKind | 'passengers' | 'hotels',
  flow: Flows,
  journeyKey?: string,
): { path: string; queryParams: Params } {
  const own = step === 'passengers' || step === 'hotels' ? undefined : PAGES[flow]?.[step];
  const journey = journeyKey && { journeyKey };
  if (own) return { path: own, queryParams: { flow, ...ONCE_MORE[flow], ...journey } };
  const toSummary = step === 'seats' && { toSummaryPage: false };
  return { path: NEW_BOOKING_PAGES[step], queryParams: { flow: Flows.QuickEdit, ...toSummary, ...journey } };
}
