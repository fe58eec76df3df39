import { BundleCode } from '../../../core/model/booking/booking-codes';
import type { SeatCounts } from '../../../core/model/booking/bundle-seats';
import { getOpenSeatCountsFromSeatMap } from '../../../core/model/booking/bundle-seats';
import { BUNDLES, SOLD_BUNDLES } from '../../../core/model/booking/bundles';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { EquipmentType } from '../../../core/model/flights/equipment';
import type { SeatMap } from '../../../core/seats/seat-map';

const BUNDLES_WITH_SEAT = SOLD_BUNDLES.filter((code) => code !== BundleCode.NO);

/** Whether a plane stops on the way, so that a seat that is free on one leg may be taken on the next. */
export const hasThroughStop = ({ segments }: AvailabilityJourney) => segments.some(({ legs }) => legs.length > 1);

/** The number of seats left for each bundle on the fullest leg. Guests whose bundle includes no better seat can sit anywhere. */
export function countOpenSeats({ segments }: AvailabilityJourney, seatMaps: readonly SeatMap[]): SeatCounts {
  const legs = segments.flatMap((segment) => segment.legs);
  const counts = new Map(BUNDLES_WITH_SEAT.map((code) => [code, Infinity]));
  for (const seatMap of seatMaps) {
    const leg = legs.find(({ seatmapReference }) => seatmapReference === seatMap.seatmapReference);
    const hasFirstClass = leg?.legInfo?.equipmentType === EquipmentType.A220;
    const open = getOpenSeatCountsFromSeatMap(seatMap, BUNDLES_WITH_SEAT);
    for (const [code, count] of counts)
      if (hasFirstClass || BUNDLES[code].seat !== SsrCode.FirstClassSeat) counts.set(code, Math.min(count, open[code] ?? 0));
  }
  const all = [...counts.values()].reduce((sum, count) => sum + count, 0);
  return Object.fromEntries([...counts].map(([code, count]) => [code, BUNDLES[code].seat ? count : all]));
}
