import { getFirstLegKey, getLastLegKey } from '../../../core/flight-status/next-day-delays';
import type { Booking, Journey } from '../../../core/model/booking/booking';
import { ProductClass } from '../../../core/model/booking/booking-codes';
import type { FlightStatusResult, StatusPack } from '../../../core/model/flights/flight-status';
import { FlightStatus } from '../../../core/model/flights/flight-status';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import { isOnWatchlist } from '../../../check-in/flow/journey-to-check-in';
import type { LoadedTrip } from '../../trip/trip-service';
import { isSoldByAgency } from './travel-agency';

export type NextAction = 'Pay Now' | 'Action Required' | 'View Boarding Pass' | 'Check In';

/** What a traveller may do with a flight. Where an agency has to do it, the button stands and says so when it is pressed. */
export interface FlightActions {
  /** The next thing to do before the flight; also what its button says. */
  next: NextAction | null;
  refundOrRebook: boolean;
  change: boolean;
  cancelFlight: boolean;
  /** A fare that can't be changed is only cancelled as a whole. */
  cancelReservation: boolean;
  uncheck: boolean;
}

/** All that the card of one flight tells of it. */
export interface FlightCardState {
  journey: Journey;
  flightStatusResult?: FlightStatusResult;
  /** At the station, by the latest that is known. */
  departure: string;
  /** Only when it differs from what was planned. */
  statusPack?: StatusPack;
  /** Until when the seats are held without a payment; empty when they aren't. */
  holdExpirationDate: string;
  actions: FlightActions;
  canChange: boolean;
  canCancelOrRemovePassenger: boolean;
  /** Why the flight can be neither changed nor cancelled any more. */
  restriction: string;
  /** Empty where other rules than those of the fare hold: another airline flies, or ours has cancelled the flight. */
  refundEligibility: string;
}

const POINTS = 'LP';

const AS_PLANNED: readonly FlightStatus[] = [FlightStatus.OnTime, FlightStatus.InProgress, FlightStatus.Unknown];
const UNDISTURBED: readonly FlightStatus[] = [FlightStatus.OnTime, FlightStatus.InProgress];

const fareClassesOf = ({ journeys }: Booking) =>
  journeys.flatMap(({ segments }) => segments.flatMap(({ fares }) => (fares ?? []).map(({ productClass }) => productClass)));

export function flightCardState(trip: LoadedTrip, index: number, showsPastPasses = false): FlightCardState {
  const { booking, offlineView, interlineBooking } = trip;
  const journey = booking.journeys[index]!;
  const flightStatusResult = trip.flightStatusResults[index];
  const statusPack = trip.journeyStatusPacks[index];
  const canCancelOrRemovePassenger = !isSoldByAgency(trip);
  // Whoever has a change of the airline's to answer does that first.
  const isLeftAlone = !booking.journeys.some((_, i) => canRefundOrRebook(trip, i));
  const isOwnToChange = !trip.nonrevBooking && !trip.groupBooking && !interlineBooking && !offlineView;
  const isFlownAsBooked = !trip.flags.journeyCanceledFlags[index] && !trip.flags.journeyChangedFlags[index];
  const mayChange = isLeftAlone && isOwnToChange && isFlownAsBooked;
  return {
    journey,
    flightStatusResult,
    departure: flightStatusResult?.departureDisplayTimes[getFirstLegKey(journey)]?.time || journey.designator.departure,
    statusPack: statusPack && !AS_PLANNED.includes(statusPack.status) ? statusPack : undefined,
    holdExpirationDate: booking.hold?.expiration ?? '',
    actions: {
      next: nextActionOf(trip, index, showsPastPasses),
      refundOrRebook: canRefundOrRebook(trip, index),
      ...changesOf(trip, index, mayChange && !!trip.canAdjustJourneyFlags[index]),
    },
    canChange: canCancelOrRemovePassenger && !fareClassesOf(booking).includes(ProductClass.BY),
    canCancelOrRemovePassenger,
    restriction: (mayChange && !trip.canAdjustJourneyFlags[index] && trip.adjustRestrictionMessages[index]) || '',
    refundEligibility: interlineBooking || trip.flags.journeyCanceledFlags[index] ? '' : refundEligibilityOf(booking, journey),
  };
}

/** What an agency has sold is paid there, until the guest stands before the flight. */
function nextActionOf({ booking, ...trip }: LoadedTrip, index: number, showsPastPasses: boolean): NextAction | null {
  if (trip.offlineView) return null;
  const hasLanded = !!trip.flightStatusResults[index]?.actualArrivalDateTimes[getLastLegKey(booking.journeys[index]!)];
  const hasPass = !!trip.hasBoardingPass[index];
  const isNearFlight = !!trip.eligibleForCheckIn[index] || (hasPass && (!hasLanded || showsPastPasses));
  if ((booking.breakdown?.balanceDue ?? 0) > 0) return isNearFlight || !trip.gdsBooking ? 'Pay Now' : null;
  if (!isNearFlight) return null;
  if (isOnWatchlist(booking)) return 'Action Required';
  return hasPass ? 'View Boarding Pass' : 'Check In';
}

/** Whether the airline owes the guest a choice about this flight. */
function canRefundOrRebook({ booking, selfServableInfo, ...trip }: LoadedTrip, index: number) {
  const hasDeparted = !!trip.flightStatusResults[index]?.actualDepartureDateTimes[getFirstLegKey(booking.journeys[index]!)];
  const isDisturbed = !UNDISTURBED.includes(trip.journeyStatusPacks[index]?.status ?? FlightStatus.Unknown);
  return !!selfServableInfo.selfServableChoices.length && !hasDeparted && isDisturbed && !trip.groupBooking && !trip.offlineView;
}

function changesOf({ booking, specialBooking, hasBoardingPass }: LoadedTrip, index: number, isOpen: boolean) {
  const classes = fareClassesOf(booking);
  const isPaidInPoints = !!booking.payments?.some(({ code }) => code === POINTS);
  const isFlexible = !classes.includes(ProductClass.NO);
  return {
    change: isOpen && isFlexible && !specialBooking && !isPaidInPoints && !classes.includes(ProductClass.FG),
    cancelFlight: isOpen && isFlexible,
    cancelReservation: isOpen && !isFlexible,
    uncheck: isOpen && !!hasBoardingPass[index],
  };
}

function refundEligibilityOf(booking: Booking, { journeyKey }: Journey) {
  const classes = fareClassesOf(booking);
  const refundable = getSsrs(booking, { journeyKeys: [journeyKey], ssrCodes: [SsrCode.RefundableToOriginalFormOfPayment] });
  if (classes.includes(ProductClass.BY)) return 'See Fare Rules';
  if (refundable.length || classes.includes(ProductClass.FG)) return 'Fully Refundable';
  return classes.includes(ProductClass.NO) ? 'Non-Refundable' : 'Flight Credit';
}
