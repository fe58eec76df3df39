import type { Params } from '@angular/router';
import { Flows } from '../../core/model/booking/booking-codes';
import {
  AdjustJourneyRoutes,
  MobileAcknowledgeChangesRoutes,
  MobileBookingRoutes,
  MobileCheckInRoutes,
  MobileModifyRoutes,
} from '../../core/navigation/routes';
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

/** By what a page knows that the others stay as they are, and that it leads straight back. */
const ONCE_MORE: Partial<Record<Flows, Params>> = {
  [Flows.AdjustJourney]: { toSummaryPage: true },
  // Null takes it out of the address.
  [Flows.CheckIn]: { needsBags: null },
};

/** Whether what was bought can be chosen anew before it is paid. A booked trip stays in its own flow, which may have no page for it. */
export const canEdit = (kind: PurchaseKind, flow: Flows) => !PAGES[flow] || kind in PAGES[flow];

/** Where something is chosen anew before it is paid. */
export function quickEditAddress(step: PurchaseKind | 'passengers' | 'hotels', flow: Flows): { path: string; queryParams: Params } {
  const own = step === 'passengers' || step === 'hotels' ? undefined : PAGES[flow]?.[step];
  if (own) return { path: own, queryParams: { flow, ...ONCE_MORE[flow] } };
  return { path: NEW_BOOKING_PAGES[step], queryParams: { flow: Flows.QuickEdit, ...(step === 'seats' && { toSummaryPage: false }) } };
}
