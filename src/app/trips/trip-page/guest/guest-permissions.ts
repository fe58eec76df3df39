import type { Passenger } from '../../../core/model/booking/booking';
import { ADULT_PAX_TYPES, ProductClass } from '../../../core/model/booking/booking-codes';
import { isNormalSegment } from '../../../core/model/booking/booking-predicates';
import { BuddyDiscountCode } from '../../../core/model/money/buddy-discount-code';
import { isWithAgency } from '../../trip/booking-kinds';
import { lostTextOf } from '../../trip/lost-flights';
import type { LoadedTrip } from '../../trip/trip-service';

/** The parts of a trip that determine a guest's permissions. */
export type JudgedTrip = Pick<
  LoadedTrip,
  | 'booking'
  | 'canEditJourneyFlags'
  | 'flightStatusResults'
  | 'gdsBooking'
  | 'groupBooking'
  | 'hasBoardingPass'
  | 'interlineBooking'
  | 'mappedFutureSegments'
  | 'nonrevBooking'
  | 'offlineView'
>;

const BUDDY_CODES: readonly string[] = Object.values(BuddyDiscountCode);

/** What can be changed for a guest on one journey of the trip. `leavesMinors` means that only children would remain without the guest. */
export function guestPermissions(trip: JudgedTrip, journeyIndex: number, { passengerTypeCode }: Passenger, leavesMinors: boolean) {
  const { booking, canEditJourneyFlags, groupBooking, interlineBooking, nonrevBooking, offlineView } = trip;
  const segments = booking.journeys[journeyIndex]?.segments ?? [];
  const fares = booking.journeys.flatMap((journey) => journey.segments).flatMap((segment) => segment.fares ?? []);
  const charges = fares.flatMap(({ passengerFares }) => passengerFares ?? []).flatMap(({ serviceCharges }) => serviceCharges ?? []);
  const hasFare = (wanted: ProductClass) => fares.some(({ productClass }) => productClass === wanted);
  const balanceDue = booking.breakdown?.balanceDue ?? 0;

  const allSegmentsNormal = segments.length > 0 && segments.every(isNormalSegment);
  const isEditable = !!canEditJourneyFlags[journeyIndex];
  const isWholeTripEditable = canEditJourneyFlags.every(Boolean);
  const isShownOnly = offlineView || !!lostTextOf(trip, journeyIndex);
  const isUnpaidAtAgency = isWithAgency(trip);
  const isToFly = !!trip.mappedFutureSegments[journeyIndex]?.some(Boolean);
  const isCheckedIn = !!trip.hasBoardingPass[journeyIndex];

  const canEdit = isEditable && !isShownOnly && !interlineBooking && !isUnpaidAtAgency;
  return {
    allSegmentsNormal,
    canHaveLapInfant: ADULT_PAX_TYPES.includes(passengerTypeCode ?? ''),
    showBundleBadge: !interlineBooking,
    /** Bags and extras. */
    canEdit,
    /** Seats can still be changed when everything else is closed. */
    canEditSeats: ((isToFly && balanceDue >= 0) || isEditable) && !isShownOnly && !nonrevBooking && allSegmentsNormal && !isUnpaidAtAgency,
    canEditSpecialAssistance: isEditable && !isShownOnly,
    canEditInfant: isWholeTripEditable && !isShownOnly && !isCheckedIn && !isUnpaidAtAgency,
    canRemovePassenger:
      isWholeTripEditable &&
      !isShownOnly &&
      booking.passengers.length > 1 &&
      !leavesMinors &&
      !groupBooking &&
      !nonrevBooking &&
      !hasFare(ProductClass.NO) &&
      !charges.some(({ code }) => BUDDY_CODES.includes(code ?? '')),
    /** On standby there is no seat to upgrade. */
    canApplyBundleUpgrade: canEdit && !nonrevBooking && balanceDue === 0 && !hasFare(ProductClass.BY) && !isCheckedIn,
  };
}
