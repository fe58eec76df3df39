import type { Booking, Journey, Segment } from '../model/booking/booking';
import { SsrCode } from '../model/booking/ssr-codes';
import { getSsrs } from '../requests/booked-ssrs';
import { getSeatClassProperties } from './seat-class';
import type { SeatMapUnit } from './seat-map';
import type { SeatSelection, SeatSsrOffer } from './seat-selection';
import { isSameSeat } from './seat-selection';

/** A seat to add or to remove. */
export interface SeatChange extends SeatSelection {
  /** The key of the seat's service, which is added or removed with it. Empty if there is none. */
  ssrKey: string;
}

/** The guests' current and chosen seats, and the services that the more expensive seats need. */
export interface SeatPlan {
  booking: Booking;
  /** Journeys whose seats may change. */
  journeys: readonly Journey[];
  held: readonly SeatSelection[];
  chosen: readonly SeatSelection[];
  firstClassSsrs: readonly SeatSsrOffer[];
  premiumEconomySsrs: readonly SeatSsrOffer[];
  /** Segments whose seats may change. All of them if left out. */
  segmentKeys?: readonly string[];
}

export const seatSsrCodes: readonly SsrCode[] = [SsrCode.PremiumEconomySeat, SsrCode.FirstClassSeat];

/** Whether the seat needs a service that the guest's other seat doesn't have. Only then must the service be added or removed. */
function changesClass(unit: SeatMapUnit, other: SeatMapUnit | undefined) {
  const { business, premium } = getSeatClassProperties(unit);
  const { business: otherBusiness, premium: otherPremium } = other ? getSeatClassProperties(other) : {};
  return (!!business || !!premium) && !(business && otherBusiness) && !(premium && otherPremium);
}

const seatSsrsOf = (booking: Booking, { passengerKey, segmentKey }: SeatSelection) =>
  getSsrs(booking, { passengerKeys: [passengerKey], segmentKeys: [segmentKey], ssrCodes: seatSsrCodes });

/** The airline doesn't offer the service that goes with a dearer seat. */
export class SeatServiceUnavailable extends Error {
  constructor() {
    super('Seat ssr unavailable.');
  }
}

function findOffer({ firstClassSsrs, premiumEconomySsrs }: SeatPlan, { unit, passengerKey, seatmapReference }: SeatSelection) {
  const offers = getSeatClassProperties(unit).business ? firstClassSsrs : premiumEconomySsrs;
  const offer = offers.find((each) => each.passengerKey === passengerKey && each.seatMapReference === seatmapReference);
  if (!offer) throw new SeatServiceUnavailable();
  return offer.ssrKey;
}

/**
 * The seats to remove and to add so that the guests sit where they chose. Throws if the service for a more expensive seat isn't available.
 */
export function getSeatAndSsrChanges(plan: SeatPlan): { seatsToRemove: SeatChange[]; seatsToAdd: SeatChange[] } {
  const { booking, journeys, held, chosen, segmentKeys } = plan;
  const segments = journeys.flatMap((journey) => journey.segments).filter(({ segmentKey }) => segmentKeys?.includes(segmentKey) ?? true);
  const beyond = (seats: readonly SeatSelection[], others: readonly SeatSelection[], { segmentKey }: Segment) =>
    seats.filter((seat) => seat.segmentKey === segmentKey && !others.some((other) => isSameSeat(seat, other)));
  const changes = segments.map((segment) => {
    const [left, taken] = [beyond(held, chosen, segment), beyond(chosen, held, segment)];
    const unitOfSameGuest = (seats: readonly SeatSelection[], { passengerKey }: SeatSelection) =>
      seats.find((seat) => seat.passengerKey === passengerKey)?.unit;
    return {
      seatsToRemove: left.map((seat) => ({
        ...seat,
        ssrKey: changesClass(seat.unit, unitOfSameGuest(taken, seat)) ? (seatSsrsOf(booking, seat)[0]?.ssrKey ?? '') : '',
      })),
      seatsToAdd: taken.map((seat) => ({
        ...seat,
        ssrKey: changesClass(seat.unit, unitOfSameGuest(left, seat)) ? findOffer(plan, seat) : '',
      })),
    };
  });
  return {
    seatsToRemove: changes.flatMap(({ seatsToRemove }) => seatsToRemove),
    seatsToAdd: changes.flatMap(({ seatsToAdd }) => seatsToAdd),
  };
}

/** The services to remove: those of the removed seats, and those of guests who had the service but no seat yet. */
export function getSeatSsrsToDelete({ booking, held }: SeatPlan, seatsToRemove: readonly SeatChange[], seatsToAdd: readonly SeatChange[]) {
  const hadSeat = ({ passengerKey, segmentKey }: SeatChange) =>
    held.some((seat) => seat.passengerKey === passengerKey && seat.segmentKey === segmentKey);
  const unseated = seatsToAdd.filter((seat) => seat.ssrKey && !hadSeat(seat));
  const keys = [...seatsToRemove, ...unseated.flatMap((seat) => seatSsrsOf(booking, seat))].map(({ ssrKey }) => ssrKey);
  return [...new Set(keys)].filter((key) => key);
}
