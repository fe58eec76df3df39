import { BUNDLES, soldBundleOf } from '../model/booking/bundles';
import { SsrCode } from '../model/booking/ssr-codes';
import type { SeatMapUnit } from './seat-map';
import { UnitType } from './unit-codes';

/** The names under which the types of seats are sold. */
export enum SeatType {
  Standard = 'Standard',
  ExtraLegroom = 'Extra Legroom',
  FirstClass = 'Tavro Velmar',
}

/** The parts of the cabin. The values are also CSS classes. */
export enum SeatClass {
  ECONOMY = 'economy',
  PREMIUM = 'premium-economy',
  BUSINESS = 'business-class',
}

/** The class of the seats that are sold as a service. */
export const SEAT_CLASSES = { [SsrCode.PremiumEconomySeat]: SeatClass.PREMIUM, [SsrCode.FirstClassSeat]: SeatClass.BUSINESS } as const;

type Unit = Pick<SeatMapUnit, 'properties'>;

/** The properties that mark a more expensive seat. A seat with both is a business seat. */
export const getSeatClassProperties = ({ properties }: Unit) => ({
  business: properties.find(({ code }) => code === 'BUSINESS'),
  premium: properties.find(({ code }) => code === 'PREMIUM'),
});

/** The type of a guest's seat, from the services that were sold with it. */
export function seatTypeFromSsrs(ssrs: readonly { ssrCode: string }[] | null | undefined) {
  const has = (code: string) => ssrs?.some(({ ssrCode }) => ssrCode === code);
  if (has(SsrCode.FirstClassSeat)) return SeatType.FirstClass;
  return has(SsrCode.PremiumEconomySeat) ? SeatType.ExtraLegroom : SeatType.Standard;
}

/** The better type of seat that a bundle includes. Undefined if guests can only buy one. */
export function includedSeatOf(bundleCode: string | null | undefined) {
  const bundle = soldBundleOf(bundleCode);
  const ssrCode = bundle && BUNDLES[bundle].seat;
  return ssrCode && seatTypeFromSsrs([{ ssrCode }]);
}

export function getUnitSeatType(unit: Unit, isGeneric = false) {
  const { business, premium } = getSeatClassProperties(unit);
  if (business) return isGeneric ? 'First Class' : SeatType.FirstClass;
  return premium ? SeatType.ExtraLegroom : SeatType.Standard;
}

/** Whether the seat is at the window, in the middle or at the aisle, as a word or its first letter. */
export function getUnitSeatSpot(unit: Unit | null | undefined, isShort = false) {
  if (!unit) return undefined;
  const spot = unit.properties.find(({ code }) => code === 'AISLE' || code === 'WINDOW')?.code ?? 'Middle';
  return isShort ? spot.charAt(0) : spot;
}

/** Empty for anything but a normal seat. */
export function getUnitSeatClass(unit: Pick<SeatMapUnit, 'properties' | 'type'>) {
  if (unit.type !== UnitType.NormalSeat) return '';
  const { business, premium } = getSeatClassProperties(unit);
  if (business) return SeatClass.BUSINESS;
  return premium ? SeatClass.PREMIUM : SeatClass.ECONOMY;
}
