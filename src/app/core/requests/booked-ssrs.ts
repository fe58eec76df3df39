import type { BookedSsr, Booking, Segment } from '../model/booking/booking';

/** A guest's special service on one segment. */
export interface GuestSsr extends BookedSsr {
  passengerKey: string;
  journeyKey: string;
}

export interface SsrFilter {
  journeyKeys?: readonly string[];
  segmentKeys?: readonly string[];
  passengerKeys?: readonly string[];
  ssrCodes?: readonly string[];
}

const passes = (list: readonly string[] | undefined, key: string) => !list || list.includes(key);

/** Copies of the booking's special services, in the same order. Each filter keeps only what it lists, so an empty one keeps nothing. */
export const getSsrs = (booking: Pick<Booking, 'journeys'> | null | undefined, filter: SsrFilter = {}): GuestSsr[] =>
  (booking?.journeys ?? [])
    .filter(({ journeyKey }) => passes(filter.journeyKeys, journeyKey))
    .flatMap(({ journeyKey, segments }) =>
      segments
        .filter(({ segmentKey }) => passes(filter.segmentKeys, segmentKey))
        .flatMap(({ passengerSegment }) => passengerSegment)
        .filter(({ value }) => passes(filter.passengerKeys, value.passengerKey))
        .flatMap(({ value: { passengerKey, ssrs } }) =>
          (ssrs ?? []).filter(({ ssrCode }) => passes(filter.ssrCodes, ssrCode)).map((ssr) => ({ ...ssr, passengerKey, journeyKey })),
        ),
    );

/** The guests' special services with one of the codes. */
export const getSsrsFromSegment = ({ passengerSegment, flightReference }: Segment, ...ssrCodes: string[]) =>
  passengerSegment.flatMap(({ value: { passengerKey, ssrs } }) =>
    (ssrs ?? []).filter(({ ssrCode }) => ssrCodes.includes(ssrCode)).map((ssr) => ({ passengerKey, flightReference, ssr })),
  );
