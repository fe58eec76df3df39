import { PAXTypes } from '../../../core/model/booking/booking-codes';
import { FeeCode } from '../../../core/model/booking/fee-codes';
import type { Availability } from '../../../core/model/flights/availability';
import { addAmounts, roundAmount } from '../../../core/model/money/amounts';
import { dollarsInPoints } from '../../../core/model/money/reward-multipliers';
import { ServiceChargeType } from '../../../core/model/wire-enums';

/** The amount due in each currency. A fare in points still has taxes in dollars. */
export interface Price {
  dollars: number;
  points: number;
}

/** A fare and its bundle, for one guest. Bundles are always priced in dollars, but can be paid for with points. */
export interface FarePrices {
  farePrice: number;
  farePoints?: number;
  bundlePrice: number;
}

export const getBundlePointsCost = dollarsInPoints;

export function pricePerGuest(fare: FarePrices | null | undefined, bundlesAsPoints: boolean): Price {
  if (!fare) return { dollars: 0, points: 0 };
  const { farePrice, farePoints = 0, bundlePrice } = fare;
  return bundlesAsPoints
    ? { dollars: farePrice, points: farePoints + getBundlePointsCost(bundlePrice) }
    : { dollars: farePrice + bundlePrice, points: farePoints };
}

/** For all guests who need a seat, plus the taxes on lap infants, which can't be paid with points. */
export function priceForAll(fare: FarePrices | null | undefined, guests: number, bundlesAsPoints: boolean, infantTaxes = 0): Price {
  const { dollars, points } = pricePerGuest(fare, bundlesAsPoints);
  return { dollars: addAmounts(dollars * guests, infantTaxes), points: points * guests };
}

export const addPrices = (a: Price, b: Price): Price => ({ dollars: addAmounts(a.dollars, b.dollars), points: a.points + b.points });

/** The taxes on all lap infants for the outbound and the return flight, in whole dollars. */
export function infantTaxesByDirection({ includedSsrs }: Availability, infants: number): [outbound: number, inbound: number] {
  const variations = includedSsrs?.find(({ ssrCode }) => ssrCode === (PAXTypes.INFT as string))?.priceVariations ?? [];
  const ofType = (type: PAXTypes) => variations.filter(({ passengerType }) => passengerType === (type as string));
  const adults = ofType(PAXTypes.ADT);
  const [out, back] = adults.length ? adults : ofType(PAXTypes.ADC);
  const forAll = (taxTotal = 0) => Math.ceil(roundAmount(taxTotal * infants));
  return [forAll(out?.taxTotal), forAll(back?.taxTotal)];
}

/** The same fares when one guest is a member's buddy. The discount on that guest's fare and excise tax is spread over all guests. */
export function withBuddyDiscount(availability: Availability, percentage: number, guests: number): Availability {
  const discounted = structuredClone(availability);
  const isDiscounted = ({ type, code }: { type?: string | null; code?: string | null }) =>
    type === ServiceChargeType.FarePrice || code === FeeCode.FederalExciseTax;
  for (const fare of (discounted.faresAvailable ?? []).flatMap(({ fareInfo }) => fareInfo.fares.flatMap((each) => each.passengerFares))) {
    const buddy = fare.serviceCharges
      .filter(({ type }) => type !== ServiceChargeType.FarePoints)
      .reduce((sum, charge) => sum + charge.amount * (isDiscounted(charge) ? (100 - percentage) / 100 : 1), 0);
    fare.fareAmount = ((fare.fareAmount ?? 0) * (guests - 1) + buddy) / guests;
  }
  return discounted;
}
