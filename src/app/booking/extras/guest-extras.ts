import type { Booking } from '../../core/model/booking/booking';
import type { SsrCode } from '../../core/model/booking/ssr-codes';
import type { Maybe } from '../../core/model/maybe';
import { addAmounts } from '../../core/model/money/amounts';
import { sumServiceCharges } from '../../core/model/money/service-charges';
import { getSsrs } from '../../core/requests/booked-ssrs';
import type { SsrKeyCount } from '../../core/requests/missing-ssrs';
import type { GuestSsrOffer, SsrAvailability } from '../../core/requests/ssr-availability';
import { getAvailableSsrs } from '../../core/requests/ssr-availability';

/** The changes that must be sent to give the booking the extras the traveller wants. */
export interface PendingSsrs {
  removeSsrs: string[];
  addSsrs: SsrKeyCount[];
}

/** Extras are booked for one guest on one journey. */
export interface GuestOnJourney {
  paxKey: string;
  journeyKey: string;
}

/** What the guest pays for the extra on the booking, since when, and its keys, one for each flight. */
export function getBookedExtra(booking: Maybe<Booking>, ssrCode: SsrCode, { paxKey, journeyKey }: GuestOnJourney) {
  const flight = booking?.journeys.find((journey) => journey.journeyKey === journeyKey)?.segments[0]?.flightReference;
  const guest = booking?.passengers.find(({ value }) => value.passengerKey === paxKey);
  // The first flight has the fee for the whole journey.
  const fees = (guest?.value.fees ?? []).filter((fee) => fee.ssrCode === ssrCode && fee.flightReference === flight);
  const ssrs = getSsrs(booking, { journeyKeys: [journeyKey], passengerKeys: [paxKey], ssrCodes: [ssrCode] });
  return {
    price: addAmounts(...fees.map(({ serviceCharges }) => sumServiceCharges(serviceCharges))),
    paidAt: fees[0]?.createdDate,
    ssrKeys: ssrs.map(({ ssrKey }) => ssrKey),
  };
}

/** Whether the guest has the extra on every flight of the journey. */
export function hasExtra(booking: Maybe<Booking>, ssrCode: SsrCode, { paxKey, journeyKey }: GuestOnJourney) {
  const segments = booking?.journeys.find((journey) => journey.journeyKey === journeyKey)?.segments ?? [];
  const isAboard = (segmentKey: string) =>
    getSsrs(booking, { segmentKeys: [segmentKey], passengerKeys: [paxKey], ssrCodes: [ssrCode] }).length > 0;
  return !!segments.length && segments.every(({ segmentKey }) => isAboard(segmentKey));
}

export const findExtraOffer = (
  offers: Maybe<SsrAvailability>,
  ssrCode: SsrCode,
  { paxKey, journeyKey }: GuestOnJourney,
): GuestSsrOffer | undefined =>
  getAvailableSsrs(offers, { journeyKeys: [journeyKey], ssrCodes: [ssrCode] })
    .flatMap(({ passengersAvailability }) => passengersAvailability)
    .find(({ value }) => value.passengerKey === paxKey)?.value;

/** Each key is sold once. Leaves out empty keys, since the airline would reject the whole request. */
export const toKeyCounts = (ssrKeys: readonly Maybe<string>[]): SsrKeyCount[] =>
  ssrKeys.flatMap((ssrKey) => (ssrKey ? [{ ssrKey, count: 1 }] : []));

/** Combines the changes of several kinds of extras into one save. */
export const joinPending = (...pending: readonly PendingSsrs[]): PendingSsrs => ({
  removeSsrs: pending.flatMap(({ removeSsrs }) => removeSsrs),
  addSsrs: pending.flatMap(({ addSsrs }) => addSsrs),
});
