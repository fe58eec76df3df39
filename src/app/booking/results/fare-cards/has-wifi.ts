import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { EquipmentType, isNonVelmarA220 } from '../../../core/model/flights/equipment';

/** Whether the journey's aircraft has wifi. Cards and offers rely on this. */
export const hasWifi = (journey: AvailabilityJourney) =>
  !isNonVelmarA220(journey) &&
  journey.segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220));
