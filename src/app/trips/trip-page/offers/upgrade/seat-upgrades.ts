import type { Journey } from '../../../../core/model/booking/booking';
import { SsrCode } from '../../../../core/model/booking/ssr-codes';
import { EquipmentType } from '../../../../core/model/flights/equipment';
import type { SeatMapUnit } from '../../../../core/seats/seat-map';
import { businessClassCount, premiumClassCount } from './seat-classes';

/** Whether everybody on a journey could move up to the next better seats. */
export interface SeatUpgrades {
  canUpgradeFromQira: boolean;
  canUpgradeFromQirer: boolean;
}

type Unit = Pick<SeatMapUnit, 'properties'>;

/** First class stands only in one kind of aircraft, and takes no pets. */
function canHaveFirstClass({ segments }: Journey) {
  const legs = segments.flatMap((segment) => segment.legs);
  const requests = segments.flatMap(({ passengerSegment }) => passengerSegment.flatMap(({ value }) => value.ssrs ?? []));
  return (
    legs.every(({ legInfo }) => legInfo?.equipmentType === EquipmentType.A220) &&
    !requests.some(({ ssrCode }) => ssrCode === (SsrCode.PetInCabin as string))
  );
}

/** By the open seats of each flight; undefined when the journey has no seat maps. */
export function seatUpgradesOf(journey: Journey, guests: number, openUnits: readonly (readonly Unit[])[] | undefined): SeatUpgrades {
  const isRoom = (count: (units: readonly Unit[]) => number) => !!openUnits?.every((units) => count(units) >= Math.max(guests, 1));
  return {
    canUpgradeFromQira: isRoom(premiumClassCount),
    canUpgradeFromQirer: canHaveFirstClass(journey) && isRoom(businessClassCount),
  };
}
