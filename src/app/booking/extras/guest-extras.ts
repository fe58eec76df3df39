import type { Booking } from '../../core/model/booking/booking';
import type { SsrCode } from '../../core/model/booking/ssr-codes';
import { addAmounts } from '../../core/model/money/amounts';
import { sumServiceCharges } from '../../core/model/money/service-charges';
import { getSsrs } from '../../core/requests/booked-ssrs';
import type { SsrKeyCount } from '../../core/requests/missing-ssrs';
import type { GuestSsrOffer, SsrAvailability } from '../../core/requests/ssr-availability';
import { getAvailableSsrs } from '../../core/requests/ssr-availability';

type Maybe<T> = T | null | undefined;

/** What must be sent so that the booking holds the extras that the traveller wants. */
export interface PendingSsrs {
  removeSsrs: string[];
  addSsrs: SsrKeyCount[];
}

/** Extras are had by guest and journey. */
export interface GuestOnJourney {
  paxKey: string;
  journeyKey: string;
}

/** What the extra costs the guest on the booking, and the keys under which it is booked, flight by flight. */
export function getBookedExtra(booking: Maybe<Booking>, ssrCode: SsrCode, { paxKey, journeyKey }: GuestOnJourney) {
  const flight = booking?.journeys.find((journey) => journey.journeyKey === journeyKey)?.segments[0]?.flightReference;
  const guest = booking?.passengers.find(({ value }) => value.passengerKey === paxKey);
  // The first flight carries the fee for the whole journey.
  const fees = (guest?.value.fees ?? []).filter((fee) => fee.ssrCode === ssrCode && fee.flightReference === flight);
  const ssrs = getSsrs(booking, { journeyKeys: [journeyKey], passengerKeys: [paxKey], ssrCodes: [ssrCode] });
  return {
    price: addAmounts(...fees.map(({ serviceCharges }) => sumServiceCharges(serviceCharges))),
    ssrKeys: ssrs.map(({ ssrKey }) => ssrKey),
  };
}

/** Whether the guest has the extra on all flights of the journey. */
export function hasExtra(booking: Maybe<Booking>, ssrCode: SsrCode, { paxKey, journeyKey }: GuestOnJourney) {
  const segments = booking?.journeys.find((journey) => journey.journeyKey === journeyKey)?.segments ?? [];
  const isAboard = (segmentKey: string) =>
    getSsrs(booking, { segmentKeys: [segmentKey], passengerKeys: [paxKey], ssrCodes: [ssrCode] }).length > 0;
  return !!segments.length && segments.every(({ segmentKey }) => isAboard(segmentKey));
}

export const findOffer = (
  offers: Maybe<SsrAvailability>,
  ssrCode: SsrCode,
  { paxKey, journeyKey }: GuestOnJourney,
): GuestSsrOffer | undefined =>
  getAvailableSsrs(offers, { journeyKeys: [journeyKey], ssrCodes: [ssrCode] })
    .flatMap(({ passengersAvailability }) => passengersAvailability)
    .find(({ value }) => value.passengerKey === paxKey)?.value;

/** Each to be sold once. The airline refuses an empty key, and everything else with it. */
export const toKeyCounts = (ssrKeys: readonly Maybe<string>[]): SsrKeyCount[] =>
  ssrKeys.flatMap((ssrKey) => (ssrKey ? [{ ssrKey, count: 1 }] : []));

/** What one save sends for several kinds of extras. */
export const joinPending = (...pending: readonly PendingSsrs[]): PendingSsrs => ({
  removeSsrs: pending.flatMap(({ removeSsrs }) => removeSsrs),
  addSsrs: pending.flatMap(({ addSsrs }) => addSsrs),
});
