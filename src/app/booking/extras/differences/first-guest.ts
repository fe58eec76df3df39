import type { Booking, Journey } from '../../../core/model/booking/booking';
import type { SsrCode } from '../../../core/model/booking/ssr-codes';

type Maybe<T> = T | null | undefined;

/** The first guest's services of one kind on the journey's first flight: what is sold to all is judged by them. */
export const firstGuestSsrs = (journey: Maybe<Journey>, ssrCode: SsrCode) =>
  (journey?.segments[0]?.passengerSegment[0]?.value.ssrs ?? []).filter((ssr) => ssr.ssrCode === (ssrCode as string));

/** The journeys of a booking, each with itself as it stands in another version. */
export const pairJourneys = (booking: Maybe<Booking>, other: Maybe<Booking>) =>
  (booking?.journeys ?? []).map((journey) => ({
    journey,
    other: other?.journeys.find(({ journeyKey }) => journeyKey === journey.journeyKey),
  }));
