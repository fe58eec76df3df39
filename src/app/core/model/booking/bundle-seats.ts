import type { AvailabilityJourney } from '../flights/availability';
import { EquipmentType, isNonVelmarA220 } from '../flights/equipment';
import type { Booking } from './booking';
import { BundleCode, ProductClass } from './booking-codes';
import type { SoldBundle } from './bundles';
import { BUNDLES, SOLD_BUNDLES } from './bundles';
import { SsrCode } from './ssr-codes';

// Each of the better bundles includes its own kind of seat. It is offered only on aircraft with such seats, and while some are left.

export type SeatCounts = Partial<Record<string, number>>;

interface Unit {
  availability?: string | null;
  properties?: readonly { code?: string | null; value?: string | null }[] | null;
}

const WITH_ANY_SEAT = SOLD_BUNDLES.filter((code) => !BUNDLES[code].seat);

/** The property by which a seat map marks the better seats. */
const PROPERTIES = { [SsrCode.PremiumEconomySeat]: 'PREMIUM', [SsrCode.FirstClassSeat]: 'BUSINESS' };

/** Whether this is the kind of better seat that the bundle includes. */
function isSeatOf(code: SoldBundle, { properties }: Unit) {
  const { seat } = BUNDLES[code];
  return !!seat && !!properties?.some((property) => property.code === PROPERTIES[seat] && property.value === 'True');
}

interface UnitsByDeck {
  decks?: readonly { value: { compartments?: readonly { value: { units?: readonly Unit[] | null } }[] | null } }[] | null;
}

/** The bundles that the journey's aircraft has seats for. Only one kind of aircraft has first-class seats. */
export function getAvailableBundleCodes(journey: AvailabilityJourney): BundleCode[] {
  const legs = journey.segments.flatMap((segment) => segment.legs);
  const isA220 = legs.some(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220);
  const hasFirstClass = isA220 && !isNonVelmarA220(journey);
  return SOLD_BUNDLES.filter((code) => hasFirstClass || BUNDLES[code].seat !== SsrCode.FirstClassSeat);
}

/** Limits the seats left for each bundle to those on the journey's fullest leg. Bundles without special seats have no limit. */
export function setAvailabilityByBundleCode(journey: AvailabilityJourney, seatsLeft: Map<BundleCode, number>) {
  for (const code of WITH_ANY_SEAT) seatsLeft.set(code, Infinity);
  for (const { legInfo, ssrs } of journey.segments.flatMap((segment) => segment.legs)) {
    for (const { ssrNestCode, available } of ssrs ?? []) {
      if (ssrNestCode === (SsrCode.FirstClassSeat as string) && legInfo?.equipmentType !== EquipmentType.A220) continue;
      for (const code of SOLD_BUNDLES.filter((each) => ssrNestCode && BUNDLES[each].seat === (ssrNestCode as SsrCode)))
        seatsLeft.set(code, Math.min(seatsLeft.get(code) ?? Infinity, available ?? 0));
    }
  }
  return seatsLeft;
}

/** How many open seats a seat map has for each bundle. */
export function getOpenSeatCountsFromSeatMap(seatMap: UnitsByDeck, bundleCodes: readonly BundleCode[]): SeatCounts {
  const counts: SeatCounts = Object.fromEntries(bundleCodes.map((code) => [code, 0]));
  const units = seatMap.decks?.[0]?.value.compartments?.[0]?.value.units ?? [];
  for (const unit of units.filter(({ availability }) => availability === 'Open')) {
    const codes = SOLD_BUNDLES.filter((code) => isSeatOf(code, unit));
    for (const code of codes.length ? codes : WITH_ANY_SEAT) counts[code] = (counts[code] ?? 0) + 1;
  }
  return counts;
}

export function getProductClass({ properties }: Unit): ProductClass {
  const has = (property: string) => properties?.some(({ code }) => code === property);
  return has('BUSINESS') ? ProductClass.BS : has('PREMIUM') ? ProductClass.BT : ProductClass.G;
}

/** Whether too few seats are left for the whole party to buy the bundle. The bare fare never sells out this way. */
export function fareSoldOut(bundleCode: BundleCode, guests: number, openSeats: SeatCounts, bundleCodes: readonly BundleCode[]): boolean {
  if (bundleCode === BundleCode.NO) return false;
  const isForSale = bundleCodes.includes(bundleCode) && SOLD_BUNDLES.some((code) => code === bundleCode);
  const open = openSeats[bundleCode];
  return !isForSale || !open || open < guests;
}

/** The product classes above the plain Qira fare in which the journeys were sold, and in which directions. */
export function getBundleCodes({ journeys }: Booking) {
  const classes = journeys.map(({ segments }) => segments[0]?.fares?.[0]?.productClass);
  const isKept = (productClass: (typeof classes)[number]) => !!productClass && productClass !== (ProductClass.G as string);
  return { codes: classes.filter(isKept) as string[], outbound: isKept(classes[0]), inbound: classes.slice(1).some(isKept) };
}
