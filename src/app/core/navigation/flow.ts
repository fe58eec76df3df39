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

// The one place that knows the flows which share pages: which one is this, what comes next, and where does it lead out?

/** What the next step depends on, as it stands once the page is saved. */
export interface FlowFacts {
  /** Of the saved booking, not the page's sum; below 0 money goes back. */
  balanceDue: number;
  /** Everybody's bags are in the bundle, and the page for them is left out. */
  skipBags?: boolean;
}

/** A page; or the commit of a change that costs nothing, or the check-in, which lead on by themselves. */
export type FlowStep = { route: string; keepQuery: boolean } | 'commit' | 'checkIn';

/** Where a check-in was begun. */
export type FlowOrigin = 'check-in-search' | 'my-trips' | 'next-trip';

const FOLDERS: readonly [string, Flows][] = [
  ['/tabs/my-trips/trip/modify', Flows.ModifyBooking],
  ['/tabs/my-trips/trip/adjust-journey', Flows.AdjustJourney],
  ['/tabs/my-trips/trip/acknowledge-changes', Flows.AcknowledgeChange],
  ['/tabs/my-trips/trip/cancel', Flows.Cancel],
  ['/tabs/my-trips/trip/reimburse', Flows.Reimburse],
  ['/tabs/check-in', Flows.CheckIn],
];

/** A change of assistance may leave this much unsettled, in dollars. */
const TOLERATED = 0.5;

const isBelow = (folder: string, url: string) => url.startsWith(folder) && /^([/?#]|$)/.test(url.slice(folder.length));
const queryOf = (url: string) => new URLSearchParams(url.split('#')[0]!.split('?')[1]);
const pageOf = (url: string) => url.split(/[?#]/)[0]!.split('/').at(-1)!;

/** The path tells the flow. In a new booking alone the query can tell that one page is edited once more. */
export function flowOf(url: string): Flows {
  const flow = FOLDERS.find(([folder]) => isBelow(folder, url))?.[1];
  if (flow) return flow;
  return queryOf(url).get('flow') === (Flows.QuickEdit as string) ? Flows.QuickEdit : Flows.NewBooking;
}

const to = (route: string): FlowStep => ({ route, keepQuery: false });
const keeping = (route: string): FlowStep => ({ route, keepQuery: true });

/** What follows the page at this address, once it is saved. */
export function nextStep(url: string, { balanceDue, skipBags }: FlowFacts): FlowStep {
  const page = pageOf(url);
  const says = (name: string) => queryOf(url).get(name) === 'true';
  switch (flowOf(url)) {
    case Flows.QuickEdit:
      return to(MobileBookingRoutes.Payment);
    case Flows.ModifyBooking: {
      if (page === 'summary') return keeping(MobileModifyRoutes.Payment);
      if (page === 'payment') return keeping(MobileModifyRoutes.Success);
      const isSettled = page === 'assistance' ? balanceDue >= 0 && balanceDue <= TOLERATED : balanceDue === 0;
      return isSettled ? 'commit' : keeping(MobileModifyRoutes.Summary);
    }
    case Flows.AdjustJourney: {
      if (page === 'summary') return keeping(AdjustJourneyRoutes.Payment);
      if (page === 'payment') return keeping(AdjustJourneyRoutes.Success);
      // Guests keep what they had on exchanged flights. A rental car is left without its days.
      if (page === 'seats' && says('exchange'))
        return keeping(says('carToCancel') ? AdjustJourneyRoutes.Extras : AdjustJourneyRoutes.Summary);
      if (page === 'extras' || leadsToSummary(url)) return keeping(AdjustJourneyRoutes.Summary);
      return keeping(page === 'seats' ? AdjustJourneyRoutes.Bags : AdjustJourneyRoutes.Extras);
    }
    case Flows.CheckIn:
      if (page === 'summary') return keeping(MobileCheckInRoutes.Payment);
      if (page === 'seats' && says('needsBags')) return keeping(MobileCheckInRoutes.Bags);
      return page !== 'payment' && balanceDue > 0 ? keeping(MobileCheckInRoutes.Summary) : 'checkIn';
    case Flows.AcknowledgeChange:
      if (page === 'extras') return keeping(MobileAcknowledgeChangesRoutes.Summary);
      return keeping(page === 'summary' ? MobileAcknowledgeChangesRoutes.Payment : MobileAcknowledgeChangesRoutes.Success);
    default:
      return to(afterNewBookings(page, skipBags));
  }
}

/** Whether one page of a change is being edited once more. Two names are in use: the first counts as "true" only, the second with any text. */
export const leadsToSummary = (url: string) => queryOf(url).get('toSummaryPage') === 'true' || queryOf(url).has('toSummary');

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
  /** Of any guest: without it nobody else's trip opens. */
  lastName: string;
  journeyKey?: string;
}

/** Where back without history, a missing booking and a refusal lead to. `lastName` goes along as a query parameter. */
export function wayOut(url: string, trip: NamedTrip | null, flowOrigin?: FlowOrigin): { route: string; lastName?: string } {
  if (isBelow('/tabs/check-in', url)) {
    if (flowOrigin === 'next-trip') return { route: MobileOtherRoutes.Home };
    return flowOrigin === 'my-trips' && trip ? tripPage(trip) : { route: MobileCheckInRoutes.Search };
  }
  if (isBelow(MobileMyTripsRoutes.Base, url)) return trip ? tripPage(trip) : { route: MobileMyTripsRoutes.Base };
  if (isBelow(MobileOnboardExperienceRoutes.Base, url)) return { route: MobileOnboardExperienceRoutes.Base };
  return { route: MobileBookingRoutes.Base };
}

/** The same as an address, for the page at `url` and the booking that it works on; without one, the address may name its trip. */
export function wayOutOf(url: string, booking: Booking | null, flowOrigin?: FlowOrigin): string {
  const query = queryOf(url);
  const recordLocator = booking ? booking.recordLocator : query.get('recordLocator');
  const lastName = booking ? booking.passengers[0]?.value.name?.last : query.get('lastName');
  const journeyKey = query.get('journeyKey') ?? undefined;
  return addressOf(wayOut(url, recordLocator ? { recordLocator, lastName: lastName ?? '', journeyKey } : null, flowOrigin));
}

export const addressOf = ({ route, lastName }: ReturnType<typeof wayOut>) =>
  lastName ? `${route}?lastName=${encodeURIComponent(lastName)}` : route;

/** A journey's key holds characters that an address doesn't. */
const tripPage = ({ recordLocator, lastName, journeyKey }: NamedTrip) => ({
  route: [MobileMyTripsRoutes.Booking, recordLocator, ...(journeyKey ? [journeyKey] : [])]
    .map((part, i) => (i ? encodeURIComponent(part) : part))
    .join('/'),
  lastName,
});
