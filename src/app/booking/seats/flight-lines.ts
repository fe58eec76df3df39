/*
 * Sums up each journey of a booking as a line with its route, bundle and price for the first
 * guest. The bundle code is settled first, because the price lookup uses it to find the matching
 * fee. Missing details become empty text or 0, and a missing booking gives an empty list.
 */
import type { Booking, Journey } from '../../core/model/booking/booking';
import { BundleCode, ProductClass } from '../../core/model/booking/booking-codes';
import { isFederalGovernmentJourney, isUnbundledQiraJourney } from '../../core/model/booking/booking-predicates';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { addAmounts } from '../../core/model/money/amounts';
import { sumServiceCharges } from '../../core/model/money/service-charges';

/** One journey of the trip whose seats are being chosen. */
export interface SeatsHeaderLine {
  origin: string;
  destination: string;
  departure: string;
  bundleCode: string;
  /** The first guest's price for the fare and bundle, in whole dollars. */
  bundleAndFareCost: number;
}

function bundleCodeOf(journey: Journey) {
  // An empty code counts as none, so the fare then decides.
  const code = journey.segments[0]?.passengerSegment[0]?.value.bundleCode;
  if (code) return code;
  if (isUnbundledQiraJourney(journey)) return ProductClass.G;
  return isFederalGovernmentJourney(journey) ? ProductClass.FG : BundleCode.NO;
}

function bundlePriceOf({ passengers }: Booking, { segments }: Journey, bundleCode: string) {
  const fees = passengers[0]?.value.fees ?? [];
  // Matching the flight as well keeps the same bundle on another journey from being counted here.
  const fee = fees.find(({ code, flightReference }) => code === bundleCode && flightReference === segments[0]?.flightReference);
  // Takes a single charge, not a sum: of a 7 tax and a 35.1 charge, it returns 35.1.
  return fee?.serviceCharges?.find(({ code }) => code !== FeeCode.BundleFederalExciseTax)?.amount ?? 0;
}

export const buildFlightLines = (booking: Booking | null | undefined): SeatsHeaderLine[] =>
  (booking?.journeys ?? []).map((journey) => {
    const { origin, destination, departure } = journey.designator;
    const bundleCode = bundleCodeOf(journey);
    // A bundle is priced once per journey, but the fares of all its segments count.
    const fares = journey.segments.map(({ fares }) => sumServiceCharges(fares?.[0]?.passengerFares?.[0]?.serviceCharges));
    // Rounding up makes exact addition essential: a sum a hair above 89 would show as 90.
    const bundleAndFareCost = Math.ceil(addAmounts(bundlePriceOf(booking!, journey, bundleCode), ...fares));
    return { origin: origin ?? '', destination: destination ?? '', departure: departure ?? '', bundleCode, bundleAndFareCost };
  });
