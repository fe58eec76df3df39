import type { Entry, Fare, Journey, Passenger, PassengerFare, ServiceCharge } from '../booking/booking';
import { PAXTypes } from '../booking/booking-codes';
import { countPassengerTypes } from '../booking/booking-predicates';
import { FeeCode } from '../booking/fee-codes';
import type { Maybe } from '../maybe';
import { ServiceChargeType } from '../wire-enums';
import { isBuddyDiscountCode } from './buddy-discount-code';
import { sumGrossServiceCharges, sumServiceCharges } from './service-charges';
import { combineCharges, isIncludedCharge } from './taxes-and-charges';

export const ALL_PAX_TYPES: readonly string[] = Object.values(PAXTypes);

/** A fare's price for `count` guests, without the charges that the fare price already includes. */
export function sumFareCharges(
  charges: Maybe<readonly ServiceCharge[]>,
  count = 1,
  gross = false,
  includePoints = false,
  pointValue: number | null = null,
): number {
  const counted = (charges ?? []).filter((charge) => !isIncludedCharge(charge));
  return count * (gross ? sumGrossServiceCharges(counted) : sumServiceCharges(counted, includePoints, pointValue, true));
}

const hasBuddyDiscount = ({ serviceCharges }: PassengerFare) => !!serviceCharges?.some(({ code }) => isBuddyDiscountCode(code));

/** What `count` guests pay on one flight. With a buddy discount there is a second fare, which only one of them pays. */
export function sumFaresOfGuests(fares: readonly PassengerFare[], count: number) {
  const discounted = fares.find(hasBuddyDiscount);
  const full = fares.find((fare) => !hasBuddyDiscount(fare)) ?? discounted;
  if (!discounted) return sumFareCharges(full?.serviceCharges, count);
  return sumFareCharges(full?.serviceCharges, count - 1) + sumFareCharges(discounted.serviceCharges);
}

/** The prices of a journey, sold or quoted. */
interface PricedJourney {
  segments: readonly { fares?: readonly Fare[] | null }[];
}

export const passengerFaresOf = (journey: Maybe<PricedJourney>) =>
  (journey?.segments ?? []).flatMap((segment) => (segment.fares ?? []).flatMap((fare) => fare.passengerFares ?? []));

export const journeyServiceCharges = (journey: Maybe<Journey>) => passengerFaresOf(journey).flatMap((fare) => fare.serviceCharges ?? []);

/** What all guests pay for these fares: every charge times the guests of its type. */
export function multiplyChargesByPaxType(fares: Maybe<readonly PassengerFare[]>, passengers: Maybe<Entry<Passenger>[]>): ServiceCharge[] {
  const counts = countPassengerTypes(passengers);
  const byType = new Map<string, ServiceCharge[]>();
  for (const { passengerType, serviceCharges } of fares ?? []) {
    const count = counts[passengerType ?? ''];
    if (!count) continue;
    const charges = (serviceCharges ?? []).map((charge) => ({ ...charge, amount: (charge.amount ?? 0) * count }));
    byType.set(passengerType!, passengerType === PAXTypes.INFT ? netOfInfantFee(charges) : charges);
  }
  return [...byType.values()].flat();
}

/** Subtracts the infant fee from a lap infant's fare price, because it is charged separately. */
function netOfInfantFee(charges: ServiceCharge[]) {
  const fee = charges.find(({ code }) => code === FeeCode.Infant);
  if (!fee) return charges;
  return charges
    .filter(({ code }) => code !== FeeCode.Infant)
    .map((charge) => (charge.type === ServiceChargeType.FarePrice ? { ...charge, amount: charge.amount - fee.amount } : charge))
    .filter(({ amount }) => amount > 0);
}

/** One full fare for each type of guest over the whole journey, without fares that have a buddy discount. */
export function mergeFaresByPaxType(journey: Maybe<Journey>, paxTypes = ALL_PAX_TYPES): PassengerFare[] {
  const merged = new Map<string, PassengerFare>();
  for (const segment of journey?.segments ?? []) {
    const fares = (segment.fares ?? [])
      .flatMap((fare) => fare.passengerFares ?? [])
      .filter((fare) => paxTypes.includes(fare.passengerType ?? '') && !hasBuddyDiscount(fare));
    for (const type of new Set(fares.map(({ passengerType }) => passengerType!))) {
      const fare = fares.find(({ passengerType }) => passengerType === type)!;
      const before = merged.get(type);
      const charges = [...(before?.serviceCharges ?? []), ...(fare.serviceCharges ?? [])];
      merged.set(type, {
        ...(before ?? fare),
        serviceCharges: before ? combineCharges(charges, ({ code, type }) => `${code}|${type ?? ''}`) : charges,
      });
    }
  }
  return [...merged.values()];
}

/** The fares of one type of guest on the journey, after discounts. */
export function paxTypeFareTotal(journey: Maybe<PricedJourney>, paxType: string): number {
  const total = passengerFaresOf(journey)
    .filter(({ passengerType }) => passengerType === paxType)
    .flatMap(({ serviceCharges }) => serviceCharges ?? [])
    .reduce((sum, { type, amount }) => sum + (type === ServiceChargeType.Discount ? -1 : 1) * (amount ?? 0), 0);
  return Math.max(total, 0);
}

/** The price of the fare alone, as one charge: without the taxes and fees that it includes. */
export function netFarePriceCharge(charges: Maybe<readonly ServiceCharge[]>): ServiceCharge {
  const amount = (charges ?? []).reduce((sum, charge) => {
    if (isIncludedCharge(charge)) return sum - (charge.amount ?? 0);
    return charge.type === ServiceChargeType.FarePrice ? sum + (charge.amount ?? 0) : sum;
  }, 0);
  return { type: ServiceChargeType.FarePrice, code: '', amount };
}

export const technologyDevelopmentChargeAmount = (charges: Maybe<readonly ServiceCharge[]>) =>
  charges?.find(({ code }) => code === FeeCode.TechnologyDevelopmentCharge)?.amount ?? 0;
