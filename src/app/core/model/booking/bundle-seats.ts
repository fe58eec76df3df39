import type { AvailabilityJourney } from '../flights/availability';
import { EquipmentType, isNonVelmarA220 } from '../flights/equipment';
import type { Booking } from './booking';
import { BundleCode, GROUP_BUNDLE_CODES, ProductClass } from './booking-codes';

// Each of the better bundles includes its own kind of seat. It is offered only on aircraft with such seats, and while some are left.

const { NO, QIRA, QIRER, QIREST, QIRER_UPGRADE, QIREST_UPGRADE } = BundleCode;

export type SeatCounts = Partial<Record<string, number>>;

interface Unit {
  availability?: string | null;
  properties?: readonly { code?: string | null; value?: string | null }[] | null;
}

interface UnitsByDeck {
  decks?: readonly { value: { compartments?: readonly { value: { units?: readonly Unit[] | null } }[] | null } }[] | null;
}

/** The bundles that the journey's aircraft has seats for. Only Qirest needs first-class seats. */
export function getAvailableBundleCodes(journey: AvailabilityJourney): BundleCode[] {
  const legs = journey.segments.flatMap((segment) => segment.legs);
  const isA220 = legs.some(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220);
  return isA220 && !isNonVelmarA220(journey) ? [NO, QIRA, QIRER, QIREST] : [NO, QIRA, QIRER];
}

/** Limits the seats left for each bundle to those on the journey's fullest leg. Bundles without special seats have no limit. */
export function setAvailabilityByBundleCode(journey: AvailabilityJourney, seatsLeft: Map<BundleCode, number>) {
  seatsLeft.set(NO, Infinity).set(QIRA, Infinity);
  for (const { legInfo, ssrs } of journey.segments.flatMap((segment) => segment.legs)) {
    for (const { ssrNestCode, available } of ssrs ?? []) {
      const hasFirstClass = legInfo?.equipmentType === EquipmentType.A220;
      const code = ssrNestCode === 'PECO' ? QIRER : ssrNestCode === 'FRST' && hasFirstClass ? QIREST : undefined;
      if (code) seatsLeft.set(code, Math.min(seatsLeft.get(code) ?? Infinity, available ?? 0));
    }
  }
  return seatsLeft;
}

/** How many open seats a seat map has for each bundle. */
export function getOpenSeatCountsFromSeatMap(seatMap: UnitsByDeck, bundleCodes: readonly BundleCode[]): SeatCounts {
  const counts: SeatCounts = Object.fromEntries(bundleCodes.map((code) => [code, 0]));
  const units = seatMap.decks?.[0]?.value.compartments?.[0]?.value.units ?? [];
  for (const unit of units.filter(({ availability }) => availability === 'Open')) {
    const has = (property: string) => unit.properties?.some(({ code, value }) => code === property && value === 'True');
    const codes = [has('BUSINESS') && QIREST, has('PREMIUM') && QIRER].filter((code) => !!code);
    for (const code of codes.length ? codes : [QIRA, NO]) counts[code] = (counts[code] ?? 0) + 1;
  }
  return counts;
}

export function getProductClass({ properties }: Unit): ProductClass {
  const has = (property: string) => properties?.some(({ code }) => code === property);
  return has('BUSINESS') ? ProductClass.BS : has('PREMIUM') ? ProductClass.BT : ProductClass.G;
}

/** Whether too few seats are left for the whole party to buy the bundle. The bare fare never sells out this way. */
export function fareSoldOut(bundleCode: BundleCode, guests: number, openSeats: SeatCounts, bundleCodes: readonly BundleCode[]): boolean {
  if (bundleCode === NO) return false;
  const isForSale = bundleCodes.includes(bundleCode) && ![...GROUP_BUNDLE_CODES, QIRER_UPGRADE, QIREST_UPGRADE].includes(bundleCode);
  const open = openSeats[bundleCode];
  return !isForSale || !open || open < guests;
}

/** The product classes above the plain Qira fare in which the journeys were sold, and in which directions. */
export function getBundleCodes({ journeys }: Booking) {
  const classes = journeys.map(({ segments }) => segments[0]?.fares?.[0]?.productClass);
  const isKept = (productClass: (typeof classes)[number]) => !!productClass && productClass !== (ProductClass.G as string);
  return { codes: classes.filter(isKept) as string[], outbound: isKept(classes[0]), inbound: classes.slice(1).some(isKept) };
}
