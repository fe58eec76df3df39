import type { Booking, Journey, Passenger } from '../core/model/booking/booking';
import { ProductClass } from '../core/model/booking/booking-codes';
import { addAmounts, subtractAmounts } from '../core/model/money/amounts';
import { journeyServiceCharges } from '../core/model/money/fares';
import { ServiceChargeType } from '../core/model/wire-enums';
import { feesOnJourney } from './reward-categories';

/** The data for one direction from which the loyalty service estimates the points. */
export interface InputAccrualEstimate {
  basePrice: number;
  fareType: 'NO' | 'EZ';
  paxType: 'ADT';
  destination: string;
  origin: string;
  originDate: string;
  feeList: AccrualFee[];
  serviceBundleCode?: string | null;
}

interface AccrualFee {
  code?: string | null;
  type?: string | null;
  cost: number;
}

export interface AccrualEstimate {
  accrualEstimate?: { pointEstimate?: number | null } | null;
}

export const ACCRUAL_ESTIMATE = {
  operationName: 'accrualEstimate',
  query: `
    query AccrualEstimate($inputAccrualEstimate: InputAccrualEstimate!) {
      accrualEstimate(inputAccrualEstimate: $inputAccrualEstimate) { pointEstimate errorCode errorMessage }
    }`,
};

/** The guest who made the booking and whose account gets the points. */
export function findBooker({ contacts, passengers }: Booking): Passenger | undefined {
  const customerNumber = contacts?.find(({ value }) => value.contactTypeCode === 'B')?.value.customerNumber;
  // Guests without an account have no customer number either, so a missing number must not match them.
  return customerNumber ? passengers.find(({ value }) => value.customerNumber === customerNumber)?.value : undefined;
}

interface Scope {
  /** The value in money of the points used for payment. */
  pointsApplied: number;
  /** Counts only these fees, and the fare only if it belongs to them. */
  feeTypes?: readonly string[];
}

/** The money that the booker pays for a journey. */
export function inputFor(booking: Booking, journey: Journey, booker: Passenger, { pointsApplied, feeTypes }: Scope): InputAccrualEstimate {
  const { origin, destination, departure } = journey.designator;
  const fareType = journey.segments[0]?.fares?.[0]?.productClass === ProductClass.NO ? 'NO' : 'EZ';
  const price = { fare: fareOf(journey), fees: feesOf(booker, journey) };
  const cost = addAmounts(price.fare, ...price.fees.map((fee) => fee.cost));
  const total = booking.breakdown?.totalAmount;
  const left = payWithPoints(price, total ? (pointsApplied * cost) / total : 0);

  const isFareCounted = !feeTypes || feeTypes.includes(ServiceChargeType.ServiceBundle) || (!feeTypes.length && fareType === 'NO');
  return {
    basePrice: isFareCounted ? left.fare : 0,
    fareType,
    paxType: 'ADT',
    destination,
    origin,
    originDate: departure,
    feeList: left.fees
      .filter(({ feeType }) => !feeTypes || feeTypes.includes(feeType ?? ''))
      .map(({ code, type, cost: left }) => ({ code, type, cost: left })),
  };
}

/** Like `inputFor`, but for everything that the booker pays. */
export function totalInputFor(booking: Booking, journey: Journey, booker: Passenger, pointsApplied: number): InputAccrualEstimate {
  const input = inputFor(booking, journey, booker, { pointsApplied });
  const own = journey.segments[0]?.passengerSegment.find(({ value }) => value.passengerKey === booker.passengerKey);
  return { ...input, serviceBundleCode: input.fareType === 'NO' ? 'NO' : own?.value.bundleCode };
}

interface Price {
  fare: number;
  /** `feeType` is the type of the fee that contains the charge. The charge has another type of its own. */
  fees: (AccrualFee & { feeType?: string | null })[];
}

const fareOf = (journey: Journey) =>
  addAmounts(
    ...journeyServiceCharges(journey)
      .filter(({ type }) => type !== ServiceChargeType.FarePoints)
      .map(({ type, amount }) => (type === ServiceChargeType.PromotionDiscount ? -Math.abs(amount) : amount)),
  );

const feesOf = (booker: Passenger, journey: Journey): Price['fees'] =>
  feesOnJourney(booker, journey).flatMap(({ type: feeType, serviceCharges }) =>
    (serviceCharges ?? []).map(({ code, type, amount: cost }) => ({ feeType, code, type, cost })),
  );

/** After the fare, points pay for the fees in this order. */
const PAID_IN_TURN = [
  ServiceChargeType.ServiceBundle,
  ServiceChargeType.TravelFee,
  ServiceChargeType.IncludedTravelFee,
  ServiceChargeType.Tax,
  ServiceChargeType.SsrFee,
  ServiceChargeType.SeatFee,
  ServiceChargeType.ConvenienceFee,
  ServiceChargeType.BaggageFee,
];

/** The part of a price that is left to pay in money. */
function payWithPoints({ fare, fees }: Price, worth: number): Price {
  let rest = worth;
  const pay = (cost: number) => {
    if (rest <= 0) return cost;
    const paid = Math.min(cost, rest);
    rest = subtractAmounts(rest, paid);
    return subtractAmounts(cost, paid);
  };
  const left = { fare: pay(fare), fees: fees.map((fee) => ({ ...fee })) };
  for (const type of PAID_IN_TURN) for (const fee of left.fees) if (fee.feeType === type) fee.cost = pay(fee.cost);
  return left;
}
