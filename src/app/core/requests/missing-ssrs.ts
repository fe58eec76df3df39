/*
 * Finds the guests who lack given services on open flights and the offers that would supply them.
 * `mapMissingSsrsToPax` builds a map by segment and code, which `bookingIsMissingSsrs` merely
 * tests and `getMissingSsrKeysToAdd` joins with the segments' offers. The join relies on equal
 * segment and passenger keys, so the booking, the map and the offers must belong together.
 */
import type { Booking, Segment } from '../model/booking/booking';
import { LegStatus } from '../model/wire-enums';
import type { SsrAvailability } from './ssr-availability';

/** A special service to buy, by the key of its offer. */
export interface SsrKeyCount {
  ssrKey: string;
  count: number;
  note?: string;
}

/** The guests who lack a service, by segment key and service code. */
export type MissingSsrs = Partial<Record<string, Partial<Record<string, string[]>>>>;

const segmentsOf = ({ journeys }: Booking) => journeys.flatMap(({ segments }) => segments);

/** Whether services can still be added to the flight. */
export const isSegmentOpen = ({ legs }: Pick<Segment, 'legs'>) =>
  !legs.some(({ legInfo }) => legInfo?.status === LegStatus.Closed || legInfo?.status === LegStatus.ClosedPending);

export const getSegmentByKeyFromBooking = (booking: Booking, segmentKey: string) =>
  segmentsOf(booking).find((segment) => segment.segmentKey === segmentKey);

/**
 * Each open segment has an entry for each code, with an empty list if nobody lacks it. Test the
 * length of a list, not its presence.
 */
export const mapMissingSsrsToPax = (booking: Booking, ssrCodes: readonly string[]): MissingSsrs =>
  Object.fromEntries(
    segmentsOf(booking)
      .filter(isSegmentOpen)
      .map(({ segmentKey, passengerSegment }) => {
        // A guest without a list of services lacks every code.
        const guestsWithout = (code: string) =>
          passengerSegment
            .filter(({ value }) => !value.ssrs?.some(({ ssrCode }) => ssrCode === code))
            .map(({ value }) => value.passengerKey);
        return [segmentKey, Object.fromEntries(ssrCodes.map((code) => [code, guestsWithout(code)]))];
      }),
  );

export const bookingIsMissingSsrs = (booking: Booking, ssrCodes: readonly string[]) =>
  Object.values(mapMissingSsrsToPax(booking, ssrCodes)).some((byCode) => Object.values(byCode!).some((guests) => guests?.length));

/** The available offers for the services that guests lack. */
export const getMissingSsrKeysToAdd = (
  booking: Booking,
  { segmentSsrs }: Pick<SsrAvailability, 'segmentSsrs'>,
  ssrCodes: readonly string[],
  missing: MissingSsrs,
): SsrKeyCount[] =>
  segmentSsrs.flatMap(({ segmentKey, ssrs }) => {
    const segment = getSegmentByKeyFromBooking(booking, segmentKey);
    // Checked here too, because the map of missing services comes from the caller.
    if (!segment || !isSegmentOpen(segment)) return [];
    return ssrCodes.flatMap((code) => {
      const offers = ssrs.find(({ ssrCode }) => ssrCode === code)?.passengersAvailability ?? [];
      return (missing[segmentKey]?.[code] ?? []).flatMap((guest) => {
        const offer = offers.find(({ value }) => value.passengerKey === guest);
        // A guest without an offer is skipped silently, so the result can be shorter than the list
        // of missing guests.
        return offer ? [{ ssrKey: offer.value.ssrKey, count: 1 }] : [];
      });
    });
  });
