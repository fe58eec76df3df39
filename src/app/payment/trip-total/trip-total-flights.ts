import type { ServiceCharge } from '../../core/model/booking/booking';
import { getBundleName } from '../../core/model/booking/booking-predicates';
import { FEE_CODE_NAMES, FeeCode } from '../../core/model/booking/fee-codes';
import { addAmounts, roundAmount, subtractAmounts } from '../../core/model/money/amounts';
import type { JourneyDisplayInfo } from '../changes/journey-display-info';
import { sumFareDiscounts } from './fare-discounts';
import { buildFlightPromo } from './promo-lines';
import type { TripTotalChargeLine } from './trip-total';
import type { TripTotalFlightLine, TripTotalFlights, TripTotalInput, TripTotalPointsLine } from './trip-total-data';

const above0 = (amount: number) => (amount > 0 ? amount : undefined);
const sumOf = (lines: readonly { amount: number }[]) => addAmounts(...lines.map(({ amount }) => amount));

export const pointsApplied = (points: number | undefined): TripTotalPointsLine | undefined =>
  points ? { label: 'TavroPoints Applied', pointsAmount: points } : undefined;

const chargeLines = (charges: readonly ServiceCharge[]): TripTotalChargeLine[] =>
  charges
    // This tax is part of the bundle's price.
    .filter(({ code }) => code !== FeeCode.BundleFederalExciseTax)
    .map(({ code, detail, amount }) => ({ label: FEE_CODE_NAMES[code ?? ''] ?? (detail || code || ''), amount }));

export function buildTripTotalFlights(input: TripTotalInput, guests: number, subtotal: number): TripTotalFlights {
  const { journeyDisplayInfo: journeys, buddyDiscount, taxCharges, infantTaxCharges } = input;
  // Each share is rounded separately, so their sum may be a cent off.
  const shareOf = (amount = 0) => (journeys.length ? roundAmount(amount / journeys.length) : 0);
  const buddyDiscountPerFlight = shareOf(buddyDiscount?.discounts.fare);
  const flightPromo = buildFlightPromo(input)?.discountAmount;
  const flightPromoPerFlight = shareOf(flightPromo);
  // A promotion may apply to only one of the flights. In that case the fares show which one.
  const onFares = journeys.map(({ journey }) => sumFareDiscounts({ ...input.booking, journeys: [journey] }).promotionDiscount);
  const isOnFares = addAmounts(...onFares) === flightPromo;
  const [taxes, infantTaxes] = [chargeLines(taxCharges), chargeLines(infantTaxCharges)];
  const points = journeys.reduce((sum, { fareAndBundleCost: cost }) => sum + cost.farePoints + cost.bundlePoints, 0);
  return {
    flights: journeys.map((journey, index) => ({
      direction: index ? 'return' : 'outbound',
      ...flightLine(input, journey, guests, buddyDiscountPerFlight, isOnFares ? onFares[index]! : flightPromoPerFlight),
    })),
    taxes,
    infantTaxes,
    taxesTotal: sumOf(taxes),
    infantTaxesTotal: sumOf(infantTaxes),
    subtotal,
    buddyDiscountPerFlight,
    flightPromoPerFlight,
    cardholderDiscountPerFlight: 0,
    pointsTotal: above0(points),
  };
}

function flightLine(
  input: TripTotalInput,
  { journey, baseFare, fareType, fareAndBundleCost }: JourneyDisplayInfo,
  guests: number,
  buddyDiscount: number,
  farePromo: number,
): Omit<TripTotalFlightLine, 'direction'> {
  const { farePoints, bundlePoints, bundleCost } = fareAndBundleCost;
  const hasBundle = bundleCost > 0 || bundlePoints > 0;
  const bundlePromo = bundlePromoOf(input, journey);
  return {
    route: `${journey.designator.origin ?? ''} → ${journey.designator.destination ?? ''}`,
    fareLabel: guests === 1 ? 'Base Fare' : `${guests} Guests Base Fare`,
    fareAmount: baseFare,
    farePoints: above0(farePoints),
    ...(hasBundle && {
      bundleLabel: `${getBundleName(fareType)} Bundle${guests > 1 ? 's' : ''}`,
      // The promotion has its own line, so its discount is added back to the bundle's reduced price.
      bundleAmount: addAmounts(bundleCost, bundlePromo),
    }),
    bundlePoints: above0(bundlePoints),
    bundlePromoAmount: above0(bundlePromo),
    farePromoAmount: above0(farePromo),
    flightTotal: subtractAmounts(addAmounts(baseFare, bundleCost), buddyDiscount, farePromo),
    tavroPointsApplied: pointsApplied(above0(farePoints + bundlePoints)),
  };
}

/** The promotion's discount on the journey's bundles. */
function bundlePromoOf({ promoCode, promoDiscounts }: TripTotalInput, { segments }: JourneyDisplayInfo['journey']) {
  if (!promoCode) return 0;
  return addAmounts(...segments.map(({ flightReference }) => promoDiscounts?.addonDiscounts[`bundles:${flightReference}`] ?? 0));
}
