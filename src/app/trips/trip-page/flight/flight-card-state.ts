import { isOnWatchlist } from '../../../check-in/flow/journey-to-check-in';
import type { SelfServableInfo } from '../../../core/booking/self-service/self-servable-info';
import { getFirstLegKey, getLastLegKey } from '../../../core/flight-status/next-day-delays';
import type { Booking, Journey } from '../../../core/model/booking/booking';
import { ProductClass } from '../../../core/model/booking/booking-codes';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import type { FlightStatusResult, StatusPack } from '../../../core/model/flights/flight-status';
import { FlightStatus } from '../../../core/model/flights/flight-status';
import { lostFlightText } from '../../../core/model/flights/lost-flight';
import { PaymentCode } from '../../../core/model/payment/payment-code';
import { formatDateTime } from '../../../core/model/time/station-time';
import { originalJourney } from '../../changed-flight/original-journey';
import { hasLeft, hasOpenChoices, lostTextOf, mayBeFree } from '../../trip/lost-flights';
import { staysRefundable } from '../../trip/stays-refundable';
import type { LoadedTrip } from '../../trip/trip-service';
import { isSoldByAgency } from './travel-agency';

export type NextAction = 'Pay Now' | 'Action Required' | 'View Boarding Pass' | 'Check In';

/** The buttons for a flight. If only a travel agency can make a change, the button is still shown and explains this when pressed. */
export interface FlightActions {
  /** The next thing to do before the flight, which is also the button's label. */
  next: NextAction | null;
  refundOrRebook: boolean;
  change: boolean;
  cancelFlight: boolean;
  /** A No Flex fare can only be cancelled as a whole. */
  cancelReservation: boolean;
  uncheck: boolean;
}

/** Everything that a flight's card shows. */
export interface FlightCardState {
  journey: Journey;
  /** The journey as it was booked, if the airline has changed its schedule. */
  formerJourney: Journey | null;
  flightStatusResult?: FlightStatusResult;
  /** In the station's local time, based on the latest information. */
  departure: string;
  /** Undefined if the flight is as planned. */
  statusPack?: StatusPack;
  /** Until when the booking is held without a payment; empty if it isn't. */
  holdExpirationDate: string;
  actions: FlightActions;
  canChange: boolean;
  canCancelOrRemovePassenger: boolean;
  /** Why the flight can't be changed or cancelled here, or who can do it. */
  restriction: string;
  /** Empty for groups, standby and other airlines, and for a disturbed flight if the guests don't see what the airline offers them. */
  refundEligibility: string;
}

const AS_PLANNED: readonly FlightStatus[] = [FlightStatus.OnTime, FlightStatus.InProgress, FlightStatus.Unknown];
const UNDISTURBED: readonly FlightStatus[] = [FlightStatus.OnTime, FlightStatus.InProgress];

const isAsPlanned = (pack: StatusPack | undefined) => AS_PLANNED.includes(pack?.status ?? FlightStatus.Unknown);

const fareClassesOf = ({ journeys }: Pick<Booking, 'journeys'>) =>
  journeys.flatMap(({ segments }) => segments.flatMap(({ fares }) => (fares ?? []).map(({ productClass }) => productClass)));

/** What the page knows about the traveller who looks at the trip. */
interface Viewer {
  showsPastPasses?: boolean;
  hasSavedPass?: boolean;
}

export function flightCardState(
  trip: LoadedTrip,
  index: number,
  { showsPastPasses = false, hasSavedPass = false }: Viewer = {},
): FlightCardState {
  const { booking, offlineView } = trip;
  const journey = booking.journeys[index]!;
  const flightStatusResult = trip.flightStatusResults[index];
  const statusPack = trip.journeyStatusPacks[index];
  const canCancelOrRemovePassenger = !isSoldByAgency(trip);
  // The traveller has to decide about flights that the airline has changed before making changes.
  const isLeftAlone = !hasOpenChoices(trip);
  const isChangedByStaff = trip.nonrevBooking || trip.groupBooking || trip.interlineBooking;
  const isLost = !!lostTextOf(trip, index);
  const isFlownAsBooked = !lostFlightText(flightStatusResult?.journey ?? journey, null) && !trip.flags.journeyChangedFlags[index];
  const mayChange = isLeftAlone && !isChangedByStaff && !offlineView && isFlownAsBooked && !mayBeFree(trip, index);
  // With a No Flex fare, the other flights are cancelled, too.
  const mayCancelAll = !booking.journeys.some((_, i) => trip.canAdjustJourneyFlags[i] && mayBeFree(trip, i));
  const needsHelp = isChangedByStaff && !offlineView && isFlownAsBooked && !!trip.canAdjustJourneyFlags[index];
  return {
    journey,
    formerJourney: formerJourneyOf(trip, journey),
    flightStatusResult,
    departure: flightStatusResult?.departureDisplayTimes[getFirstLegKey(journey)]?.time || journey.designator.departure,
    // The description is about the flight in the air, which may be the one that the guests have missed.
    statusPack: statusPack && !isAsPlanned(statusPack) ? { ...statusPack, ...(isLost && { description: '' }) } : undefined,
    holdExpirationDate: booking.hold?.expiration ?? '',
    actions: {
      next: trip.offlineView ? (hasSavedPass ? 'View Boarding Pass' : null) : nextActionOf(trip, index, showsPastPasses),
      refundOrRebook: canRefundOrRebook(trip, index),
      ...changesOf(trip, index, mayChange && !!trip.canAdjustJourneyFlags[index], mayCancelAll),
    },
    canChange: canCancelOrRemovePassenger && !fareClassesOf(booking).includes(ProductClass.BY),
    canCancelOrRemovePassenger,
    restriction:
      (needsHelp && helpText(trip)) ||
      (mayChange &&
        !isLost &&
        !trip.canAdjustJourneyFlags[index] &&
        (underWayText(trip, index) || trip.adjustRestrictionMessages[index])) ||
      '',
    refundEligibility: isChangedByStaff ? '' : refundEligibilityOf(trip, index),
  };
}

const helpText = (trip: LoadedTrip) =>
  `To change or cancel this trip, please contact ${isSoldByAgency(trip) ? 'the travel agency that booked your flight' : 'Guest Support'}.`;

function formerJourneyOf({ flags }: LoadedTrip, journey: Journey): Journey | null {
  const { segments } = originalJourney(journey, flags.journeyChanges);
  const [first, last] = [segments[0]?.designator, segments.at(-1)?.designator];
  if (!first || !last || segments.every((segment, i) => segment === journey.segments[i])) return null;
  return { ...journey, designator: { ...journey.designator, departure: first.departure, arrival: last.arrival } };
}

/** Empty before the departure and after the arrival. */
function underWayText({ booking, flightStatusResults }: LoadedTrip, index: number) {
  const [journey, status] = [booking.journeys[index]!, flightStatusResults[index]];
  const lastLegKey = getLastLegKey(journey);
  if (!status?.actualDepartureDateTimes[getFirstLegKey(journey)] || status.actualArrivalDateTimes[lastLegKey]) return '';
  return `This flight has left and arrives at ${formatDateTime(status.arrivalDisplayTimes[lastLegKey]?.time, 'h:mm a')}.`;
}

/** Bookings from a travel agency are paid there, until shortly before the flight. */
function nextActionOf({ booking, ...trip }: LoadedTrip, index: number, showsPastPasses: boolean): NextAction | null {
  const hasLanded = !!trip.flightStatusResults[index]?.actualArrivalDateTimes[getLastLegKey(booking.journeys[index]!)];
  const hasPass = !!trip.hasBoardingPass[index];
  const isNearFlight = !!trip.eligibleForCheckIn[index] || (hasPass && (!hasLanded || showsPastPasses));
  if ((booking.breakdown?.balanceDue ?? 0) > 0) return isNearFlight || !trip.gdsBooking ? 'Pay Now' : null;
  if (!isNearFlight) return null;
  if (isOnWatchlist(booking)) return 'Action Required';
  return hasPass ? 'View Boarding Pass' : 'Check In';
}

const isDisturbed = ({ journeyStatusPacks }: LoadedTrip, index: number) =>
  !UNDISTURBED.includes(journeyStatusPacks[index]?.status ?? FlightStatus.Unknown);

/**
 * Whether the airline offers the guest a choice about this flight. Its offer stays open after the flight is on time again. If no flight
 * ahead looks disturbed, nobody knows which one the offer is about, so it counts for all of them.
 */
export function canRefundOrRebook(trip: LoadedTrip, index: number) {
  if (!hasOpenChoices(trip) || hasLeft(trip, index) || trip.groupBooking) return false;
  return isDisturbed(trip, index) || !trip.booking.journeys.some((_, i) => !hasLeft(trip, i) && isDisturbed(trip, i));
}

/**
 * The next step for guests who can't travel as booked while the trip shows no choices. Only the members who own the booking can see them,
 * and only until the first flight has left.
 */
export function helpWithLostFlight(trip: LoadedTrip, index: number): SelfServableInfo['unknown'] {
  if (trip.offlineView || !lostTextOf(trip, index) || canRefundOrRebook(trip, index)) return undefined;
  return hasLeft(trip, index) ? 'support' : (trip.selfServableInfo.unknown ?? 'support');
}

function changesOf({ booking, specialBooking, hasBoardingPass }: LoadedTrip, index: number, isOpen: boolean, mayCancelAll: boolean) {
  const classes = fareClassesOf(booking);
  const isPaidInPoints = !!booking.payments?.some(({ code }) => code === PaymentCode.FarePoints);
  const isFlexible = !classes.includes(ProductClass.NO);
  return {
    change: isOpen && isFlexible && !specialBooking && !isPaidInPoints && !classes.includes(ProductClass.FG),
    cancelFlight: isOpen && isFlexible,
    cancelReservation: isOpen && mayCancelAll && !isFlexible,
    uncheck: isOpen && !!hasBoardingPass[index],
  };
}

function refundEligibilityOf(trip: LoadedTrip, index: number) {
  const { booking, selfServableInfo } = trip;
  const journey = booking.journeys[index]!;
  const classes = fareClassesOf(booking);
  if (classes.includes(ProductClass.BY)) return 'See Fare Rules';
  const isRefundOffered = canRefundOrRebook(trip, index) && selfServableInfo.selfServableChoices.includes(SelfServableChoice.REFUND);
  if (isRefundOffered || staysRefundable(booking, journey)) return 'Fully Refundable';
  if (lostTextOf(trip, index) && !selfServableInfo.selfServableChoices.length) return '';
  const usual = fareClassesOf({ journeys: [journey] }).includes(ProductClass.NO) ? 'Non-Refundable' : 'Flight Credit';
  if (!selfServableInfo.unknown) return usual;
  // If the airline has changed the flight, it may owe a refund, whatever the fare.
  return isAsPlanned(trip.journeyStatusPacks[index]) ? `Usually ${usual}` : '';
}
