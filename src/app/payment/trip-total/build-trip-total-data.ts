import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { pointsInDollars } from '../purchase/reward-limits';
import { isExpandableAddOn } from './add-on-category';
import { buildBuddyDiscount } from './buddy-discount-line';
import type { AddOnPromoKind } from './promo-lines';
import { buildAddOnPromo, buildBundlePromo, buildFlightPromo } from './promo-lines';
import type { TripTotalAddOn, TripTotalChargeLine, TripTotalPromo } from './trip-total';
import { buildTripTotalAddOns } from './trip-total-add-ons';
import type { TripTotalData, TripTotalInput } from './trip-total-data';
import { buildTripTotalFlights, pointsApplied } from './trip-total-flights';

const discountsOf = (lines: readonly ({ discountAmount: number } | null | undefined)[]) =>
  addAmounts(...lines.map((line) => line?.discountAmount ?? 0));

/** Everything that the displays of the trip total show. */
export function buildTripTotalData(input: TripTotalInput): TripTotalData {
  const { booking, displayBundlesAsPoints, totalDue, tavroPointsEarned } = input;
  const addOns = buildTripTotalAddOns(input);
  const addOnsSubtotal = addAmounts(...addOns.map(({ amount }) => amount));
  const settled = settledParts(input);
  const total = addAmounts(totalDue, ...settled.map(({ amount }) => amount));
  const flights = buildTripTotalFlights(input, booking.passengers.length, subtractAmounts(total, addOnsSubtotal));
  const addOnPromos: Record<AddOnPromoKind, TripTotalPromo | undefined> = {
    bags: buildAddOnPromo(input, 'bags'),
    seats: buildAddOnPromo(input, 'seats'),
    pet: buildAddOnPromo(input, 'pet'),
    boarding: buildAddOnPromo(input, 'boarding'),
  };
  const bundlePromo = buildBundlePromo(input, flights.flights);
  const flightPromo = buildFlightPromo(input) ?? buildRemainingPromo(input, [bundlePromo, ...Object.values(addOnPromos)]);
  const buddyDiscount = buildBuddyDiscount(input);
  const originalTotal = addAmounts(flights.subtotal, discountsOf([buddyDiscount, flightPromo, bundlePromo]));
  return {
    totalDueNow: totalDue,
    settled,
    flights,
    addOns,
    addOnsSubtotal,
    addOnsSummaryText: summarizeAddOns(addOns),
    buddyDiscount: buddyDiscount && { ...buddyDiscount, originalTotal },
    flightPromo: flightPromo && { ...flightPromo, originalTotal },
    bundlePromo,
    addOnPromos,
    tavroPointsApplied: pointsApplied(flights.pointsTotal),
    useTavroPointsCurrency: displayBundlesAsPoints && (booking.breakdown?.pointsBalanceDue ?? 0) > 0,
    tavroPointsEarned,
  };
}

function settledParts({ amountPaid, appliedFlightCredits, appliedPoints }: TripTotalInput): TripTotalChargeLine[] {
  const parts = [
    { label: 'Paid', amount: amountPaid },
    { label: 'Flight Credits', amount: appliedFlightCredits },
    { label: `${appliedPoints.toLocaleString('en-US')} TavroPoints`, amount: pointsInDollars(appliedPoints) },
  ];
  return parts.filter(({ amount }) => amount > 0);
}

/** The part of the promotion's discount that nothing else explains: it must have lowered the fares. */
function buildRemainingPromo(
  { promoCode, promoDiscounts }: TripTotalInput,
  explained: readonly (TripTotalPromo | undefined)[],
): TripTotalPromo | undefined {
  if (!promoCode || !promoDiscounts) return undefined;
  const { totalDiscount, balanceDueDiff } = promoDiscounts;
  const discountAmount = subtractAmounts(totalDiscount > 0 ? totalDiscount : balanceDueDiff, discountsOf(explained));
  return discountAmount > 0 ? { promoLabel: promoCode, discountAmount, originalTotal: 0 } : undefined;
}

/** The kinds of add-ons in one line: those with details by name, the rest as "Extras". */
function summarizeAddOns(addOns: readonly TripTotalAddOn[]) {
  const words = addOns.flatMap((addOn) => (isExpandableAddOn(addOn) ? [addOn.label] : addOn.amount > 0 ? ['Extras'] : []));
  return [...new Set(words)].sort((a, b) => a.localeCompare(b)).join(', ') || undefined;
}
