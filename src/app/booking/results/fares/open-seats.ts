import { BundleCode } from '../../../core/model/booking/booking-codes';
import type { SeatCounts } from '../../../core/model/booking/bundle-seats';
import { getOpenSeatCountsFromSeatMap } from '../../../core/model/booking/bundle-seats';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { EquipmentType } from '../../../core/model/flights/equipment';
import type { SeatMap } from '../../../core/seats/seat-map';

const { QIRA, QIRER, QIREST } = BundleCode;

/** Whether a plane stops on the way, so that a seat that is free on one leg may be taken on the next. */
export const hasThroughStop = ({ segments }: AvailabilityJourney) => segments.some(({ legs }) => legs.length > 1);

/** The number of seats left for each bundle on the fullest leg. Guests with Qira can sit anywhere. */
export function countOpenSeats({ segments }: AvailabilityJourney, seatMaps: readonly SeatMap[]): SeatCounts {
  const legs = segments.flatMap((segment) => segment.legs);
  const counts = { [QIRA]: Infinity, [QIRER]: Infinity, [QIREST]: Infinity };
  for (const seatMap of seatMaps) {
    const leg = legs.find(({ seatmapReference }) => seatmapReference === seatMap.seatmapReference);
    const hasFirstClass = leg?.legInfo?.equipmentType === EquipmentType.A220;
    const open = getOpenSeatCountsFromSeatMap(seatMap, [QIRA, QIRER, QIREST]);
    for (const code of hasFirstClass ? ([QIRA, QIRER, QIREST] as const) : ([QIRA, QIRER] as const))
      counts[code] = Math.min(counts[code], open[code] ?? 0);
  }
  return { ...counts, [QIRA]: counts[QIRA] + counts[QIRER] + counts[QIREST] };
}
