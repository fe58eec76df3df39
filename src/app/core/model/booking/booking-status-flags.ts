/*
 * Turns a booking, the flight statuses of its journeys and its schedule changes into lists of
 * flags with one entry for each journey. A status belongs to the journey at the same index, so
 * both lists must be in the same order. Cancelled and closed legs are found in the booking itself,
 * delays in the flight status. The time filters share a single `now`, so they judge by the same
 * moment.
 */
import type { ScheduleChange } from '../flights/flight-status';
import { isAnyoneBoarded } from '../flights/journey-restrictions';
import type { KnownStatus } from '../flights/journey-times';
import { airlineNow } from '../time/airline-now';
import { LegStatus } from '../wire-enums';
import type { Booking, Journey } from './booking';
import { adjustableJourneyFilter, futureJourneyFilter, futureSegmentFilter } from './booking-filters';

const legsOf = ({ segments }: Journey) => segments.flatMap(({ legs }) => legs);
/**
 * One matching leg is enough. A leg without `legInfo` matches no status.
 */
const hasLeg = (journey: Journey, status: LegStatus) => legsOf(journey).some(({ legInfo }) => legInfo?.status === status);

/** Whether a flight that hasn't arrived yet leaves or arrives late. */
const isDelayed = ({ segments }: Journey, status: KnownStatus, now: number) =>
  segments
    .filter((segment) => futureSegmentFilter(segment, status, false, now))
    .flatMap(({ legs }) => legs)
    .some(({ legKey }) => ['departure', 'arrival'].some((end) => (status?.delays?.[legKey + end]?.minutes ?? 0) > 0));

/**
 * Whether each journey of a booking was changed, cancelled, delayed and so on. The flags and the statuses are in the order of the journeys.
 */
export function bookingStatusFlags(
  { journeys }: Booking,
  statuses: readonly KnownStatus[] | null | undefined,
  { scheduleChanges }: { scheduleChanges?: readonly ScheduleChange[] | null },
  now = airlineNow(),
) {
  const changes = scheduleChanges ?? [];
  // A change to any one segment concerns the whole journey, as when only the second flight of a
  // connection is moved.
  const concerns = ({ flightReference }: ScheduleChange, { segments }: Journey) =>
    segments.some((segment) => segment.flightReference === flightReference);
  // Without statuses, or with fewer than there are journeys, a test gets undefined and must cope
  // with it.
  const flag = (test: (journey: Journey, status: KnownStatus) => boolean) => journeys.map((journey, i) => test(journey, statuses?.[i]));

  // Computed before the result, because `journeyChanges` reads it: a change is kept only if the
  // first journey that it concerns is flagged. For a change that concerns no journey, `findIndex`
  // gives -1, the lookup undefined, and the change is dropped.
  const journeyChangedFlags = flag(
    (journey, status) => changes.some((change) => concerns(change, journey)) && futureJourneyFilter(journey, status, true, now),
  );
  const journeyCanceledFlags = flag((journey) => hasLeg(journey, LegStatus.Canceled));
  return {
    journeyChangedFlags,
    journeyChanges: changes.filter((change) => journeyChangedFlags[journeys.findIndex((journey) => concerns(change, journey))]),
    journeyCanceledFlags,
    journeyAdjustableFlags: flag(
      (journey, status) =>
        (hasLeg(journey, LegStatus.Canceled) || adjustableJourneyFilter(journey, status, true, now)) && !isAnyoneBoarded(journey),
    ),
    journeyReimbursableFlags: flag((journey) => !hasLeg(journey, LegStatus.Closed)),
    journeyClosedFlags: flag((journey) => legsOf(journey).every(({ legInfo }) => legInfo?.status === LegStatus.Closed)),
    journeyDelayedFlags: flag((journey, status) => !hasLeg(journey, LegStatus.Canceled) && isDelayed(journey, status, now)),
  };
}
