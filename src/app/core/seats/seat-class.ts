import { SsrCode } from '../model/booking/ssr-codes';
import type { SeatMapUnit } from './seat-map';
import { UnitType } from './unit-codes';

/** What the kinds of seats are sold as. */
export enum SeatType {
  Standard = 'Standard',
  ExtraLegroom = 'Extra Legroom',
  FirstClass = 'Tavro Velmar',
}

/** The parts of the cabin, also as style classes. */
export enum SeatClass {
  ECONOMY = 'economy',
  PREMIUM = 'premium-economy',
  BUSINESS = 'business-class',
}

type Unit = Pick<SeatMapUnit, 'properties'>;

/** A seat's marks of the dearer classes. A seat that has both is a business seat. */
export const getSeatClassProperties = ({ properties }: Unit) => ({
  business: properties.find(({ code }) => code === 'BUSINESS'),
  premium: properties.find(({ code }) => code === 'PREMIUM'),
});

/** By the services that go with a guest's seat. */
export function seatTypeFromSsrs(ssrs: readonly { ssrCode: string }[] | null | undefined) {
  const has = (code: string) => ssrs?.some(({ ssrCode }) => ssrCode === code);
  if (has(SsrCode.FirstClassSeat)) return SeatType.FirstClass;
  return has(SsrCode.PremiumEconomySeat) ? SeatType.ExtraLegroom : SeatType.Standard;
}

export function getUnitSeatType(unit: Unit, isGeneric = false) {
  const { business, premium } = getSeatClassProperties(unit);
  if (business) return isGeneric ? 'First Class' : SeatType.FirstClass;
  return premium ? SeatType.ExtraLegroom : SeatType.Standard;
}

/** Where in its row the seat stands, in a word or in its first letter. */
export function getUnitSeatSpot(unit: Unit | null | undefined, isShort = false) {
  if (!unit) return undefined;
  const spot = unit.properties.find(({ code }) => code === 'AISLE' || code === 'WINDOW')?.code ?? 'Middle';
  return isShort ? spot.charAt(0) : spot;
}

/** Empty for whatever is no ordinary seat. */
export function getUnitSeatClass(unit: Pick<SeatMapUnit, 'properties' | 'type'>) {
  if (unit.type !== UnitType.NormalSeat) return '';
  const { business, premium } = getSeatClassProperties(unit);
  if (business) return SeatClass.BUSINESS;
  return premium ? SeatClass.PREMIUM : SeatClass.ECONOMY;
}
