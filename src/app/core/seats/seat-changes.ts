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
  /** The seats that were committed before, also if they have moved to other flights. Their services are the airline's business. */
  committed?: readonly SeatSelection[];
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

/** Whether the seat has the service that it needs. It may be missing if the save of the seat failed later on, at another one. */
function hasService({ booking, committed = [] }: SeatPlan, seat: SeatSelection) {
  const { business, premium } = getSeatClassProperties(seat.unit);
  const code = business ? SsrCode.FirstClassSeat : SsrCode.PremiumEconomySeat;
  const isBooked = () => seatSsrsOf(booking, seat).some(({ ssrCode }) => ssrCode === (code as string));
  return !(business || premium) || committed.some((other) => isSameSeat(seat, other)) || isBooked();
}

/** The airline doesn't offer the service that goes with a dearer seat. */
export class SeatServiceUnavailable extends Error {
  constructor() {
    super('Seat ssr unavailable.');
  }
}

function findOffer({ firstClassSsrs, premiumEconomySsrs }: SeatPlan, { unit, passengerKey, seatmapReference }: SeatSelection) {
  const offers = getSeatClassProperties(unit).business ? firstClassSsrs : premiumEconomySsrs;
  return offers.find((each) => each.passengerKey === passengerKey && each.seatMapReference === seatmapReference)?.ssrKey;
}

function needOffer(plan: SeatPlan, seat: SeatSelection) {
  const ssrKey = findOffer(plan, seat);
  if (!ssrKey) throw new SeatServiceUnavailable();
  return ssrKey;
}

const segmentsOf = ({ journeys, segmentKeys }: SeatPlan) =>
  journeys.flatMap((journey) => journey.segments).filter(({ segmentKey }) => segmentKeys?.includes(segmentKey) ?? true);

/**
 * The seats to remove and to add so that the guests sit where they chose. Throws if the service for a more expensive seat isn't available.
 */
export function getSeatAndSsrChanges(plan: SeatPlan): { seatsToRemove: SeatChange[]; seatsToAdd: SeatChange[] } {
  const { booking, held, chosen } = plan;
  const beyond = (seats: readonly SeatSelection[], others: readonly SeatSelection[], { segmentKey }: Segment) =>
    seats.filter((seat) => seat.segmentKey === segmentKey && !others.some((other) => isSameSeat(seat, other)));
  const changes = segmentsOf(plan).map((segment) => {
    const [left, taken] = [beyond(held, chosen, segment), beyond(chosen, held, segment)];
    const served = left.filter((seat) => hasService(plan, seat));
    const unitOfSameGuest = (seats: readonly SeatSelection[], { passengerKey }: SeatSelection) =>
      seats.find((seat) => seat.passengerKey === passengerKey)?.unit;
    return {
      seatsToRemove: left.map((seat) => ({
        ...seat,
        ssrKey: changesClass(seat.unit, unitOfSameGuest(taken, seat)) ? (seatSsrsOf(booking, seat)[0]?.ssrKey ?? '') : '',
      })),
      seatsToAdd: taken.map((seat) => ({
        ...seat,
        ssrKey: changesClass(seat.unit, unitOfSameGuest(served, seat)) ? needOffer(plan, seat) : '',
      })),
    };
  });
  return {
    seatsToRemove: changes.flatMap(({ seatsToRemove }) => seatsToRemove),
    seatsToAdd: changes.flatMap(({ seatsToAdd }) => seatsToAdd),
  };
}

/** The services that seats which the guests keep still need, and those of earlier seats in their place. */
export function getMissingSeatSsrs(plan: SeatPlan) {
  const { booking, held, chosen } = plan;
  const isKept = (seat: SeatSelection) =>
    chosen.some((other) => isSameSeat(seat, other)) && segmentsOf(plan).some(({ segmentKey }) => segmentKey === seat.segmentKey);
  const missing = held
    .filter((seat) => isKept(seat) && !hasService(plan, seat))
    .map((seat) => ({ seat, ssrKey: findOffer(plan, seat) }))
    .filter(({ ssrKey }) => ssrKey);
  // On a flight with a stop, the guest may hold the same seat once for each part.
  return {
    ssrsToDelete: [...new Set(missing.flatMap(({ seat }) => seatSsrsOf(booking, seat)).map(({ ssrKey }) => ssrKey))],
    ssrsToAdd: [...new Set(missing.map(({ ssrKey }) => ssrKey!))],
  };
}

/** The services to remove: those of the removed seats, and those of guests who had the service but no seat yet. */
export function getSeatSsrsToDelete(plan: SeatPlan, seatsToRemove: readonly SeatChange[], seatsToAdd: readonly SeatChange[]) {
  const { booking, held } = plan;
  const hadSeat = ({ passengerKey, segmentKey }: SeatChange) =>
    held.some((seat) => seat.passengerKey === passengerKey && seat.segmentKey === segmentKey && hasService(plan, seat));
  const unseated = seatsToAdd.filter((seat) => seat.ssrKey && !hadSeat(seat));
  const keys = [...seatsToRemove, ...unseated.flatMap((seat) => seatSsrsOf(booking, seat))].map(({ ssrKey }) => ssrKey);
  return [...new Set(keys)].filter((key) => key);
}
