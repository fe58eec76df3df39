import type { Journey } from '../../core/model/booking/booking';

const seatsOn = ({ passengerSegment }: Journey['segments'][number]) =>
  passengerSegment.flatMap(({ value }) => (value.seats ?? []).map(({ unitDesignator }) => `${value.passengerKey} ${unitDesignator}`));

export const journeyHasSeats = ({ segments }: Journey) => segments.some((segment) => seatsOn(segment).length > 0);

/** For two states of the same journey. */
export const hasSameSeats = (one: Journey, other: Journey) => journeySeatsMovedCheck(one, other) && journeySeatsMovedCheck(other, one);

/**
 * Whether every guest has the same seats on the new journey as on the old one. If there are more flights than before, the additional ones
 * have no seats yet.
 */
export function journeySeatsMovedCheck(before: Journey, now: Journey): boolean {
  if (journeyHasSeats(before) && before.segments.length < now.segments.length) return false;
  return now.segments.every((segment, i) => {
    const held = seatsOn(segment);
    const old = before.segments[i];
    return !old || seatsOn(old).every((seat) => held.includes(seat));
  });
}
