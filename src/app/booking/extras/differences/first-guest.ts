import type { Booking, Journey } from '../../../core/model/booking/booking';
import { continuedJourney } from '../../../core/model/booking/continued-journey';
import type { SsrCode } from '../../../core/model/booking/ssr-codes';
import type { Maybe } from '../../../core/model/maybe';

/**
 * The first guest's services of one kind on the journey's first flight. They stand for everybody's when a service is only sold to all
 * guests.
 */
export const firstGuestSsrs = (journey: Maybe<Journey>, ssrCode: SsrCode) =>
  (journey?.segments[0]?.passengerSegment[0]?.value.ssrs ?? []).filter((ssr) => ssr.ssrCode === (ssrCode as string));

/** The journeys of a booking, each with the one in another version of the booking that it continues, or that continues it. */
export const pairJourneys = (booking: Maybe<Booking>, other: Maybe<Booking>) =>
  (booking?.journeys ?? []).map((journey) => ({ journey, other: continuedJourney(journey, booking!, other) }));
