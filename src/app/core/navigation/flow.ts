import type { Booking } from '../model/booking/booking';
import { Flows } from '../model/booking/booking-codes';
import {
  AdjustJourneyRoutes,
  MobileAcknowledgeChangesRoutes,
  MobileBookingRoutes,
  MobileCheckInRoutes,
  MobileModifyRoutes,
  MobileMyTripsRoutes,
  MobileOnboardExperienceRoutes,
  MobileOtherRoutes,
} from './routes';

// Several flows share pages. This file alone decides which flow a page belongs to, what comes next, and where the way out leads.

/** The facts that decide the next step, once the page is saved. */
export interface FlowFacts {
  /** The balance of the saved booking, not the page's total; a negative one is refunded. */
  balanceDue: number;
  /** The same in points, which dollars can't make up for. */
  pointsBalanceDue?: number | null;
  /** All bags are included in the bundle, so the page for bags is skipped. */
  skipBags?: boolean;
}

/** A page, the commit of a change that costs nothing, or the check-in. The last two open the next page themselves. */
export type FlowStep = { route: string; keepQuery: boolean } | 'commit' | 'checkIn';

/** Where a check-in was started. */
export type FlowOrigin = 'check-in-search' | 'my-trips' | 'next-trip';

const FOLDERS: readonly [string, Flows][] = [
  ['/tabs/my-trips/trip/modify', Flows.ModifyBooking],
  ['/tabs/my-trips/trip/adjust-journey', Flows.AdjustJourney],
  ['/tabs/my-trips/trip/acknowledge-changes', Flows.AcknowledgeChange],
  ['/tabs/my-trips/trip/cancel', Flows.Cancel],
  ['/tabs/my-trips/trip/reimburse', Flows.Reimburse],
  ['/tabs/check-in', Flows.CheckIn],
];

/** A change of assistance may leave a balance of up to this many dollars. */
const TOLERATED = 0.5;

const isBelow = (folder: string, url: string) => url.startsWith(folder) && /^([/?#]|$)/.test(url.slice(folder.length));
const queryOf = (url: string) => new URLSearchParams(url.split('#')[0]!.split('?')[1]);
const pageOf = (url: string) => url.split(/[?#]/)[0]!.split('/').at(-1)!;

/** The path determines the flow. Only in a new booking, the query can say that a single page is being edited again. */
export function flowOf(url: string): Flows {
  const flow = FOLDERS.find(([folder]) => isBelow(folder, url))?.[1];
  if (flow) return flow;
  return queryOf(url).get('flow') === (Flows.QuickEdit as string) ? Flows.QuickEdit : Flows.NewBooking;
}

/** Whether the page at this URL tells travellers what they have just bought, changed, cancelled or offered. */
export const isConfirmation = (url: string) => /^[^?#]*[/-]success\b/.test(url);

/** Whether the flow makes a new booking: nothing is committed yet. */
export const isInTheMaking = (flow: Flows) => flow === Flows.NewBooking || flow === Flows.QuickEdit;

/** Whether nothing on the trip is paid for yet: it is new, or the page at this URL belongs to the payment of a trip that was only booked. */
export const isUnpaid = (url: string) => isInTheMaking(flowOf(url)) || queryOf(url).get('showExistingCharges') === 'true';

/** Whether the page at this URL belongs to a change of a trip that is already booked. */
export const changesBookedTrip = (url: string) => !isInTheMaking(flowOf(url));

const to = (route: string): FlowStep => ({ route, keepQuery: false });
const keeping = (route: string): FlowStep => ({ route, keepQuery: true });

/** What the next step depends on, in dollars and in points. */
export const balancesOf = (booking: Booking | null): FlowFacts => ({
  balanceDue: booking?.breakdown?.balanceDue ?? 0,
  pointsBalanceDue: booking?.breakdown?.pointsBalanceDue,
});

/** The step after the page at this URL, once the page is saved. */
export function nextStep(url: string, { balanceDue, pointsBalanceDue, skipBags }: FlowFacts): FlowStep {
  const page = pageOf(url);
  const says = (name: string) => queryOf(url).get(name) === 'true';
  switch (flowOf(url)) {
    case Flows.QuickEdit:
      return to(MobileBookingRoutes.Payment);
    case Flows.ModifyBooking: {
      if (page === 'summary') return keeping(MobileModifyRoutes.Payment);
      if (page === 'payment') return keeping(MobileModifyRoutes.Success);
      const isSettled = page === 'assistance' ? balanceDue >= 0 && balanceDue <= TOLERATED : balanceDue === 0;
      return isSettled && !pointsBalanceDue ? 'commit' : keeping(MobileModifyRoutes.Summary);
    }
    case Flows.AdjustJourney: {
      if (page === 'summary') return keeping(AdjustJourneyRoutes.Payment);
      if (page === 'payment') return keeping(AdjustJourneyRoutes.Success);
      // Guests keep their bags and extras on exchanged flights, but a rental car no longer fits the new dates.
      if (page === 'seats' && says('exchange'))
        return keeping(says('carToCancel') ? AdjustJourneyRoutes.Extras : AdjustJourneyRoutes.Summary);
      if (page === 'extras' || leadsToSummary(url)) return keeping(AdjustJourneyRoutes.Summary);
      return keeping(page === 'seats' ? AdjustJourneyRoutes.Bags : AdjustJourneyRoutes.Extras);
    }
    case Flows.CheckIn:
      if (page === 'summary') return keeping(MobileCheckInRoutes.Payment);
      if (page === 'seats' && says('needsBags')) return keeping(MobileCheckInRoutes.Bags);
      return page !== 'payment' && (balanceDue > 0 || (pointsBalanceDue ?? 0) > 0) ? keeping(MobileCheckInRoutes.Summary) : 'checkIn';
    case Flows.AcknowledgeChange:
      if (page === 'extras') return keeping(MobileAcknowledgeChangesRoutes.Summary);
      return keeping(page === 'summary' ? MobileAcknowledgeChangesRoutes.Payment : MobileAcknowledgeChangesRoutes.Success);
    default:
      return to(afterNewBookings(page, skipBags));
  }
}

/** Whether the flow leads on from the page at one URL to the page at another, directly or by further pages. */
export function leadsTo(url: string, later: string): boolean {
  const step = nextStep(url, { balanceDue: 1 });
  if (typeof step === 'string' || isConfirmation(step.route)) return false;
  return step.route === later.split(/[?#]/)[0] || leadsTo(step.route, later);
}

/**
 * Whether a single page of a change is being edited again. Two parameters are in use: the first must be "true", the second may have any
 * value.
 */
export const leadsToSummary = (url: string) => queryOf(url).get('toSummaryPage') === 'true' || queryOf(url).has('toSummary');

/**
 * The key of the journey that the traveller has chosen to edit on the page at this URL. The address of a flight change also names a journey
 * if nobody has chosen one: the first of the new ones.
 */
export const journeyToEdit = (url: string) =>
  flowOf(url) === Flows.AdjustJourney && !leadsToSummary(url) ? undefined : (queryOf(url).get('journeyKey') ?? undefined);

function afterNewBookings(page: string, skipBags?: boolean) {
  switch (page) {
    case 'seats':
      return skipBags ? MobileBookingRoutes.Passengers : MobileBookingRoutes.Bags;
    case 'bags':
      return MobileBookingRoutes.Passengers;
    case 'passengers':
    case 'hotels':
      return MobileBookingRoutes.Extras;
    case 'payment':
      return MobileBookingRoutes.Success;
    default:
      return MobileBookingRoutes.Payment;
  }
}

export interface NamedTrip {
  recordLocator: string;
  /** The last name of any guest. Nobody can open another traveller's trip without one. */
  lastName: string;
  journeyKey?: string;
}

/**
 * Where to go when there is no history to go back to, when the booking is missing, or after a refusal. `lastName` becomes a query
 * parameter.
 */
export function wayOut(url: string, trip: NamedTrip | null, flowOrigin?: FlowOrigin): { route: string; lastName?: string } {
  if (isBelow('/tabs/check-in', url)) {
    if (flowOrigin === 'next-trip') return { route: MobileOtherRoutes.Home };
    return flowOrigin === 'my-trips' && trip ? tripPage(trip) : { route: MobileCheckInRoutes.Search };
  }
  if (isBelow(MobileMyTripsRoutes.Base, url)) return trip ? tripPage(trip) : { route: MobileMyTripsRoutes.Base };
  if (isBelow(MobileOnboardExperienceRoutes.Base, url)) return { route: MobileOnboardExperienceRoutes.Base };
  return { route: MobileBookingRoutes.Base };
}

/**
 * Like `wayOut`, but as a URL, for the page at `url` and its booking. Without a booking, the query may name the trip, but not the journey: all
 * pages of a finished change then lead to one address, and going back passes over them.
 */
export function wayOutOf(url: string, booking: Booking | null, flowOrigin?: FlowOrigin): string {
  const query = queryOf(url);
  const recordLocator = booking ? booking.recordLocator : query.get('recordLocator');
  const lastName = booking?.passengers[0]?.value.name?.last ?? '';
  const journeyKey = (booking && query.get('journeyKey')) ?? undefined;
  return addressOf(wayOut(url, recordLocator ? { recordLocator, lastName, journeyKey } : null, flowOrigin));
}

export const addressOf = ({ route, lastName }: ReturnType<typeof wayOut>) =>
  lastName ? `${route}?lastName=${encodeURIComponent(lastName)}` : route;

/** Encodes the parts, because a journey's key contains characters that aren't allowed in a URL. */
const tripPage = ({ recordLocator, lastName, journeyKey }: NamedTrip) => ({
  route: [MobileMyTripsRoutes.Booking, recordLocator, ...(journeyKey ? [journeyKey] : [])]
    .map((part, i) => (i ? encodeURIComponent(part) : part))
    .join('/'),
  lastName,
});
