import { getSeatClassProperties } from '../../core/seats/seat-class';
import type { SeatMapUnit } from '../../core/seats/seat-map';

/** The style class for the bundle that a seat belongs to. */
export function bundleTypeByUnit(unit: Pick<SeatMapUnit, 'properties'>): 'qira' | 'qirer' | 'qirest' {
  const { business, premium } = getSeatClassProperties(unit);
  if (business) return 'qirest';
  return premium ? 'qirer' : 'qira';
}
