import { LiftStatus } from '../wire-enums';
import type { Booking, PassengerSegment } from './booking';

/** Whether the guest is checked in for the flight, or already on board. */
export const hasCheckedIn = ({ liftStatus }: Pick<PassengerSegment, 'liftStatus'>) =>
  liftStatus === LiftStatus.CheckedIn || liftStatus === LiftStatus.Boarded;

/** Whether everybody on the journey, or on just the given flight, is checked in. */
export function isCheckedIn({ journeys }: Pick<Booking, 'journeys'>, journeyKey: string, segmentKey?: string) {
  const all = journeys.find((journey) => journey.journeyKey === journeyKey)?.segments ?? [];
  const segments = segmentKey ? all.filter((segment) => segment.segmentKey === segmentKey) : all;
  return segments.length > 0 && segments.every(({ passengerSegment }) => passengerSegment.every(({ value }) => hasCheckedIn(value)));
}
