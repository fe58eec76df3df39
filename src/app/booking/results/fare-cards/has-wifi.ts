import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { EquipmentType, isNonVelmarA220 } from '../../../core/model/flights/equipment';

/** Whether guests find wifi on the journey's aircraft, as cards and offers promise it. */
export const hasWifi = (journey: AvailabilityJourney) =>
  !isNonVelmarA220(journey) &&
  journey.segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220));
