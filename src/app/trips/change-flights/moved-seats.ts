import { journeySeatsMovedCheck } from '../../booking/seats/lost-seats';
import type { Journey } from '../../core/model/booking/booking';

export const journeyHasSeats = ({ segments }: Journey) =>
  segments.some(({ passengerSegment }) => passengerSegment.some(({ value: { seats } }) => !!seats?.length));

/** For two states of the same journey. */
export const hasSameSeats = (one: Journey, other: Journey) => journeySeatsMovedCheck(one, other) && journeySeatsMovedCheck(other, one);
