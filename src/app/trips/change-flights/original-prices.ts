import type { Booking, Journey } from '../../core/model/booking/booking';
import { BundleCode, hasBundle, isBundleUpgrade, SOLD_BUNDLES, soldBundleOf } from '../../core/model/booking/bundles';
import { roundAmount } from '../../core/model/money/amounts';
import { sumFaresOfGuests } from '../../core/model/money/fares';
import { sumServiceCharges } from '../../core/model/money/service-charges';
import type { AppliedBundleUpgrades } from '../../loyalty/benefits-service';

/** The bundle that was bought for a journey, and the prices that a guest paid. */
export interface OriginalPrice {
  bundleCode: string;
  farePrice: number;
  bundlePrice: number;
}

/** From the smallest to the largest. */
const UPGRADEABLE: readonly unknown[] = SOLD_BUNDLES.filter(hasBundle);

/** For each journey of the booking. `upgrades` lists the bundles that were upgraded as a benefit. */
export const calculateOriginalBookingInfo = (booking: Booking, upgrades: AppliedBundleUpgrades | null): OriginalPrice[] =>
  booking.journeys.map((journey) => ({
    bundleCode: boughtBundleCode(journey, upgrades),
    farePrice: paidFarePrice(journey, booking),
    bundlePrice: paidBundlePrice(journey, booking),
  }));

const firstGuestOn = ({ segments }: Journey) => segments[0]?.passengerSegment[0]?.value;

function boughtBundleCode(journey: Journey, upgrades: AppliedBundleUpgrades | null): string {
  const guest = firstGuestOn(journey);
  const code = guest?.bundleCode || BundleCode.QIRA;
  const steps = upgrades?.data?.journeys?.[journey.journeyKey]?.passengers?.[guest?.passengerKey ?? ''] ?? 0;
  if (!steps || !isBundleUpgrade(code)) return code;
  return (UPGRADEABLE[UPGRADEABLE.indexOf(soldBundleOf(code)) - steps] as string | undefined) ?? code;
}

/** With a companion discount, the guests pay different fares, so this is their average. */
function paidFarePrice({ segments }: Journey, { passengers }: Booking): number {
  const guests = passengers.length || 1;
  const prices = segments.map(({ fares }) => sumFaresOfGuests(fares?.[0]?.passengerFares ?? [], guests) / guests);
  return roundAmount(prices.reduce((sum, price) => sum + price, 0));
}

function paidBundlePrice(journey: Journey, { passengers }: Booking): number {
  const guest = firstGuestOn(journey);
  const fees = passengers.find(({ value }) => value.passengerKey === guest?.passengerKey)?.value.fees;
  const { flightReference } = journey.segments[0] ?? {};
  const fee = fees?.find((each) => each.code === guest?.bundleCode && each.flightReference === flightReference);
  return roundAmount(sumServiceCharges(fee?.serviceCharges));
}
