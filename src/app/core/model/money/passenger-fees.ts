import type { Booking, PassengerFee, ServiceCharge } from '../booking/booking';
import { isBagSsr } from '../booking/ssr-codes';
import type { Maybe } from '../maybe';
import { ServiceChargeType } from '../wire-enums';
import { sumServiceCharges } from './service-charges';

/** Fees that cost more than 0. */
export const chargeableFees = (fees: Maybe<readonly PassengerFee[]>) =>
  (fees ?? []).filter(({ serviceCharges }) => sumServiceCharges(serviceCharges) > 0);

/**
 * Each guest's fees, by passenger key. A fee without a flight belongs to the guest's last one. Its reference is written into the booking
 * itself, where other code looks for it later.
 */
export function feesByPassenger(booking: Maybe<Booking>, chargeableOnly = false) {
  const segments = (booking?.journeys ?? []).flatMap((journey) => journey.segments ?? []);
  const fees: Partial<Record<string, { fees: PassengerFee[]; passengerTypeCode: Maybe<string> }>> = {};
  for (const { value } of booking?.passengers ?? []) {
    const isAboard = ({ passengerSegment }: (typeof segments)[number]) =>
      passengerSegment?.some((entry) => entry.value.passengerKey === value.passengerKey);
    for (const fee of value.fees ?? []) fee.flightReference ||= segments.findLast(isAboard)?.flightReference ?? '';
    fees[value.passengerKey] = {
      fees: chargeableOnly ? chargeableFees(value.fees) : (value.fees ?? []),
      passengerTypeCode: value.passengerTypeCode,
    };
  }
  return fees;
}

/** The charges of the fees, sorted by what the guest paid for. */
export function groupFeeServiceCharges(fees: Maybe<readonly PassengerFee[]>) {
  const groups = {
    seatFees: [] as ServiceCharge[],
    bagFees: [] as ServiceCharge[],
    extrasFees: [] as ServiceCharge[],
    otherFees: [] as ServiceCharge[],
  };
  for (const { type, code, serviceCharges } of fees ?? []) {
    const ssrFees = isBagSsr(code) ? groups.bagFees : groups.extrasFees;
    const group = type === ServiceChargeType.SeatFee ? groups.seatFees : type === ServiceChargeType.SsrFee ? ssrFees : groups.otherFees;
    group.push(...(serviceCharges ?? []));
  }
  return groups;
}
