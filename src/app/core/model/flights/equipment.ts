import type { Availability } from './availability';
import { journeysOf } from './offered-journeys';

/** The aircraft types, by a leg's `equipmentType`. */
export enum EquipmentType {
  E90 = 'E90',
  E95 = 'E95',
  A220 = '223',
}

/** An A220 with this suffix is fitted without Velmar seats and wifi. */
const NON_VELMAR_SUFFIX = '140';

interface Equipment {
  equipmentType?: string | null;
  equipmentTypeSuffix?: string | null;
}

/** A leg, a segment, a journey, or an answer that contains journeys or seat maps. */
export interface Flown {
  legInfo?: Equipment | null;
  legs?: readonly Flown[] | null;
  segments?: readonly Flown[] | null;
  simpleAvailability?: { availability?: Pick<Availability, 'results'> | null } | null;
  bookingApoSeatMap?: { apoBookingSeatMap?: { data?: unknown } | null } | null;
}

/** Whether any leg is flown by the A220 without Velmar seats. */
export function isNonVelmarA220(flown: Flown | null | undefined): boolean {
  if (!flown) return false;
  const { legInfo, legs, segments, simpleAvailability, bookingApoSeatMap } = flown;
  if (legInfo) return legInfo.equipmentType === EquipmentType.A220 && legInfo.equipmentTypeSuffix === NON_VELMAR_SUFFIX;
  if (legs) return legs.some(isNonVelmarA220);
  if (segments) return segments.some(isNonVelmarA220);
  if (simpleAvailability) return journeysOf(simpleAvailability.availability).some(isNonVelmarA220);
  const seatMaps = bookingApoSeatMap?.apoBookingSeatMap?.data;
  return Array.isArray(seatMaps) && seatMaps.some(({ seatMap }: { seatMap?: Equipment }) => isNonVelmarA220({ legInfo: seatMap }));
}
