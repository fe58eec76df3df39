import type { Booking } from '../../core/model/booking/booking';
import { GROUP_BUNDLE_CODES } from '../../core/model/booking/booking-codes';
import { PaidStatus } from '../../core/model/wire-enums';

const GROUP_CODES: readonly string[] = [...GROUP_BUNDLE_CODES, 'GZUE'];

/** A group that still owes part of its price has terms of its own, and can't use a promo code. */
export function takesPromoCode({ recordLocator, info, journeys }: Booking): boolean {
  if (!recordLocator || info?.paidStatus !== PaidStatus.UnderPaid) return true;
  const bundles = journeys.flatMap(({ segments }) => segments.flatMap(({ passengerSegment }) => passengerSegment));
  return !bundles.some(({ value }) => GROUP_CODES.includes(value.bundleCode ?? ''));
}
