/*
 * Counts a flight's seats by their property codes and lists the seat classes that it can offer.
 * Missing units count as zero in the counts, but give an empty list of classes.
 */
import { BundleCode } from '../../../../core/model/booking/booking-codes';
import { SeatClass } from '../../../../core/seats/seat-class';
import type { SeatMapUnit } from '../../../../core/seats/seat-map';

type Units = readonly Pick<SeatMapUnit, 'properties'>[] | null | undefined;

/**
 * A seat counts once, even if several of its properties have the code.
 */
const countOf = (units: Units, code: string) =>
  units?.filter(({ properties }) => properties.some((property) => property.code === code)).length ?? 0;

export const businessClassCount = (units: Units) => countOf(units, 'BUSINESS');
export const premiumClassCount = (units: Units) => countOf(units, 'PREMIUM');
export const hasBusinessClass = (units: Units) => businessClassCount(units) > 0;
export const hasPremiumClass = (units: Units) => premiumClassCount(units) > 0;

/** The class of seat that comes with each bundle, starting with the best. */
export const BUNDLE_SEAT_CLASS_INFO = {
  qirest: { productClass: BundleCode.QIREST, checkmarkColor: 'qirest', seatImage: SeatClass.BUSINESS },
  qirer: { productClass: BundleCode.QIRER, checkmarkColor: 'qirer', seatImage: SeatClass.PREMIUM },
  qira: { productClass: BundleCode.QIRA, checkmarkColor: 'qira', seatImage: SeatClass.ECONOMY },
} as const;

/** The seat classes available on a flight. Everybody can have an ordinary seat. */
export function availableSeatClasses(units: Units) {
  const { qirest, qirer, qira } = BUNDLE_SEAT_CLASS_INFO;
  // Keeps the order from best to ordinary. Two PREMIUM seats and no BUSINESS seat give qirer and
  // qira. An empty list of units still gives qira, but null or undefined gives nothing.
  return units ? [...(hasBusinessClass(units) ? [qirest] : []), ...(hasPremiumClass(units) ? [qirer] : []), qira] : [];
}
