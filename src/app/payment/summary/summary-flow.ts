import type { Params } from '@angular/router';
import { Flows } from '../../core/model/booking/booking-codes';
import { AdjustJourneyRoutes, MobileAcknowledgeChangesRoutes, MobileBookingRoutes, MobileModifyRoutes } from '../../core/navigation/routes';
import type { PurchaseKind } from './purchase-icon';

/** What the address of a page tells its summary. */
export function parseSummaryQueryParams({ flow = '', showExistingCharges, showFareDiff }: Params) {
  const shown = (flow || Flows.NewBooking) as Flows;
  return {
    flow: shown,
    showAllUi: [Flows.NewBooking, Flows.QuickEdit, Flows.AdjustJourney].includes(shown) || showExistingCharges === 'true',
    showDifference: shown === Flows.AdjustJourney || showFareDiff === 'true',
  };
}

/** What of the summary each flow has; what a page asks for comes on top. */
export function summaryBlocks(flow: Flows) {
  const isNew = flow === Flows.NewBooking || flow === Flows.QuickEdit;
  const isAdjusting = flow === Flows.AdjustJourney;
  return {
    guests: isNew,
    // A new flight's price belongs beside what the change costs in all.
    fareCharges: isNew || isAdjusting,
    // Of a new booking everything is a change: these cards would say it all once more.
    edits: !isNew && !isAdjusting,
    subtotal: isAdjusting || flow === Flows.ModifyBooking,
    subtotalSubtext: flow === Flows.ModifyBooking ? 'FLIGHT EDITS' : null,
  };
}

const PAGES = {
  [Flows.AdjustJourney]: { bags: AdjustJourneyRoutes.Bags, seats: AdjustJourneyRoutes.Seats, extras: AdjustJourneyRoutes.Extras },
  [Flows.ModifyBooking]: { bags: MobileModifyRoutes.Bags, seats: MobileModifyRoutes.Seats, extras: MobileModifyRoutes.Extras },
} as const;
const NEW_BOOKING_PAGES = {
  bags: MobileBookingRoutes.Bags,
  seats: MobileBookingRoutes.Seats,
  extras: MobileBookingRoutes.Extras,
  passengers: MobileBookingRoutes.Passengers,
  hotels: MobileBookingRoutes.Hotels,
};

/** Where something is chosen anew before it is paid. A booked trip that is changed stays in its own flow. */
export function quickEditAddress(step: PurchaseKind | 'passengers' | 'hotels', flow: Flows): { path: string; queryParams: Params } {
  const isOwn = step !== 'passengers' && step !== 'hotels';
  if (isOwn && flow === Flows.ModifyBooking) return { path: PAGES[flow][step], queryParams: { flow } };
  if (flow === Flows.AcknowledgeChange) return { path: MobileAcknowledgeChangesRoutes.Extras, queryParams: { flow } };
  const isAdjusting = flow === Flows.AdjustJourney;
  return {
    path: isOwn && isAdjusting ? PAGES[flow][step] : NEW_BOOKING_PAGES[step],
    queryParams: {
      flow: isAdjusting && isOwn ? flow : Flows.QuickEdit,
      ...(step === 'seats' && { toSummaryPage: isAdjusting }),
    },
  };
}
