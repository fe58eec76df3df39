import { journeyEligibleForCheckIn } from '../../core/flight-status/check-in-eligibility';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { futureSegmentFilter } from '../../core/model/booking/booking-filters';
import { hasCheckedIn } from '../../core/model/booking/checked-in';
import type { FlightStatusResult, StatusPack } from '../../core/model/flights/flight-status';
import { getAdjustOrCancelJourneyInfo, getEditJourneyInfo, getRemoveFromJourneyInfo } from '../../core/model/flights/journey-restrictions';
import { airlineNow } from '../../core/model/time/airline-now';
import { LegStatus } from '../../core/model/wire-enums';

const REFUND_UNDER_WAY = 'Refund processing. Please try again later.';

const isOnItsWay = (status: LegStatus | null | undefined) => status === LegStatus.Closed || status === LegStatus.ClosedPending;

/** Whether all guests have a boarding pass for every flight of the journey. */
const isCheckedIn = ({ segments }: Journey) =>
  segments.every(({ passengerSegment }) => passengerSegment.every(({ value }) => hasCheckedIn(value)));

/** What guests can still do with each journey, and the reasons why not. All lists are in the order of the journeys. */
export function journeyPermissions({ journeys, breakdown }: Booking, statuses: readonly FlightStatusResult[], now = airlineNow()) {
  const isRefunded = (breakdown?.balanceDue ?? 0) < 0;
  const edits = journeys.map((journey, i) => getEditJourneyInfo(journey, statuses[i], now));
  const removals = journeys.map((journey, i) => getRemoveFromJourneyInfo(journey, statuses[i], now));
  const adjustments = journeys.map((journey, i) => getAdjustOrCancelJourneyInfo(journey, statuses[i], now));
  return {
    journeyStatusPacks: journeys.map(({ journeyKey }, i): StatusPack | undefined => statuses[i]?.statusPacks[journeyKey]),
    firstJourneyHasFlown: !!journeys[0]?.segments.some(({ legs }) => legs.some(({ legInfo }) => isOnItsWay(legInfo?.status))),
    eligibleForCheckIn: journeys.map((journey, i) => journeyEligibleForCheckIn(journey, statuses[i], now)),
    hasBoardingPass: journeys.map(isCheckedIn),
    /** Whether each segment of each journey has yet to leave. */
    mappedFutureSegments: journeys.map(({ segments }, i) =>
      segments.map((segment) => futureSegmentFilter(segment, statuses[i], true, now)),
    ),
    canEditJourneyFlags: edits.map(({ canEdit }) => canEdit && !isRefunded),
    editRestrictionMessages: edits.map(({ restrictedMessage }) => (isRefunded ? REFUND_UNDER_WAY : restrictedMessage)),
    canRemoveFromJourneyFlags: removals.map(({ canRemove }) => canRemove),
    removeRestrictionMessages: removals.map(({ restrictedMessage }) => restrictedMessage ?? ''),
    canAdjustJourneyFlags: adjustments.map(({ canAdjust }) => canAdjust && !isRefunded),
    adjustRestrictionMessages: adjustments.map(({ restrictedMessage }) => (isRefunded ? REFUND_UNDER_WAY : restrictedMessage)),
  };
}
