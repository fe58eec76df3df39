import type { Journey } from '../../../../core/model/booking/booking';
import { SsrCode } from '../../../../core/model/booking/ssr-codes';
import { EquipmentType } from '../../../../core/model/flights/equipment';
import type { SeatMapUnit } from '../../../../core/seats/seat-map';
import { businessClassCount, premiumClassCount } from './seat-classes';

/** Whether all guests on a journey could get a better class of seat. */
export interface SeatUpgrades {
  canUpgradeFromQira: boolean;
  canUpgradeFromQirer: boolean;
}

type Unit = Pick<SeatMapUnit, 'properties'>;

/** Only one type of aircraft has first class, and pets aren't allowed there. */
function canHaveFirstClass({ segments }: Journey) {
  const legs = segments.flatMap((segment) => segment.legs);
  const requests = segments.flatMap(({ passengerSegment }) => passengerSegment.flatMap(({ value }) => value.ssrs ?? []));
  return (
    legs.every(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220) &&
    !requests.some(({ ssrCode }) => ssrCode === (SsrCode.PetInCabin as string))
  );
}

/** `openUnits` are the available seats of each flight, or undefined if the journey has no seat maps. */
export function seatUpgradesOf(journey: Journey, guests: number, openUnits: readonly (readonly Unit[])[] | undefined): SeatUpgrades {
  const isRoom = (count: (units: readonly Unit[]) => number) => !!openUnits?.every((units) => count(units) >= Math.max(guests, 1));
  return {
    canUpgradeFromQira: isRoom(premiumClassCount),
    canUpgradeFromQirer: canHaveFirstClass(journey) && isRoom(businessClassCount),
  };
}
