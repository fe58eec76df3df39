/*
 * Works out how much a guest saves by travelling with a member, first for one journey and then for
 * the whole booking. For a journey, it reads the fare saving from the discount charges themselves,
 * and finds the saving on taxes by comparing the full fare with the discounted ones. The booking's
 * result adds up those of its journeys and has the same shape.
 */
import type { Booking, Journey } from '../booking/booking';
import { addAmounts, subtractAmounts } from './amounts';
import { BUDDY_DISCOUNT_PERCENTAGES, isBuddyDiscountCode } from './buddy-discount-code';
import type { BuddyDiscountCode } from './buddy-discount-code';
import { ALL_PAX_TYPES, mergeFaresByPaxType, passengerFaresOf } from './fares';
import type { ChargeSummary } from './taxes-and-charges';
import { combineCharges, isTaxOrCharge, summarizeTaxesAndCharges } from './taxes-and-charges';

/** The savings from travelling with a member: on the fare, and on its taxes and charges. */
export interface BuddyDiscount {
  discountCode: BuddyDiscountCode;
  discountPercentage: number;
  /**
   * `fare` is the sum of the discount charges; `charges` lists the saving for each tax or charge.
   */
  discounts: { fare: number; charges: ChargeSummary };
  total: number;
}

/** Compares the discounted fares with a full fare for the same type of guest; null if the journey lacks either. */
export function getJourneyBuddyDiscount(journey: Journey | null | undefined, paxTypes = ALL_PAX_TYPES): BuddyDiscount | null {
  // A fare counts as discounted only if its code has a percentage, so one that carries just `BDAU`
  // is passed over.
  const discountedFares = passengerFaresOf(journey).filter(({ passengerType, serviceCharges }) => {
    return paxTypes.includes(passengerType ?? '') && serviceCharges?.some(({ code }) => isBuddyDiscountCode(code));
  });
  const type = discountedFares[0]?.passengerType;
  // The merged fare leaves out discounted fares and spans all segments, as `charges` below does,
  // so both sides of the comparison cover the whole journey.
  const fullFare = type && mergeFaresByPaxType(journey, paxTypes).find(({ passengerType }) => passengerType === type);
  const charges = discountedFares.flatMap(({ serviceCharges }) => serviceCharges ?? []);
  const discounts = charges.filter(({ code, amount }) => isBuddyDiscountCode(code) && amount);
  const discountCode = discounts[0]?.code;
  if (!fullFare || !discountCode) return null;

  // What the discounted fares still charge under the same code is subtracted from the full amount.
  // If a tax comes to 40 on the full fare and the discounted fares charge 5 on each of two
  // flights, 40 - 10 = 30 is saved.
  const saved = summarizeTaxesAndCharges(fullFare.serviceCharges).charges.map((charge) => {
    const stillPaid = charges.filter((each) => each.code === charge.code && isTaxOrCharge(each)).map(({ amount }) => amount);
    return { ...charge, amount: subtractAmounts(charge.amount, addAmounts(...stillPaid)) };
  });
  const fare = addAmounts(...discounts.map(({ amount }) => amount));
  const total = addAmounts(...saved.map(({ amount }) => amount));
  return {
    discountCode: discountCode as BuddyDiscountCode,
    discountPercentage: BUDDY_DISCOUNT_PERCENTAGES[discountCode]!,
    discounts: { fare, charges: { total, charges: saved } },
    total: addAmounts(fare, total),
  };
}

/**
 * Journeys without a discount are skipped, and the result is null if none has one. Savings of 50
 * and 30 on fares and of 20 and 10 on charges give a total of 110.
 */
export function getBookingBuddyDiscount(booking: Booking | null | undefined, paxTypes = ALL_PAX_TYPES): BuddyDiscount | null {
  const ofJourneys = (booking?.journeys ?? []).map((journey) => getJourneyBuddyDiscount(journey, paxTypes)).filter((each) => !!each);
  const [first] = ofJourneys;
  if (!first) return null;
  const fare = addAmounts(...ofJourneys.map(({ discounts }) => discounts.fare));
  const total = addAmounts(...ofJourneys.map(({ discounts }) => discounts.charges.total));
  const charges = combineCharges(
    ofJourneys.flatMap(({ discounts }) => discounts.charges.charges),
    undefined,
    addAmounts,
  );
  // The code and percentage come from the first discounted journey, even if a later one has
  // another code; the amounts are replaced by the sums.
  return { ...first, discounts: { fare, charges: { total, charges } }, total: addAmounts(fare, total) };
}
