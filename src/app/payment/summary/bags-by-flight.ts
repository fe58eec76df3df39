import type { Booking } from '../../core/model/booking/booking';
import { SsrCode, isBagSsr } from '../../core/model/booking/ssr-codes';
import { sumFeeCharges } from '../trip-total/fee-totals';
import { getBundleIncludedBags } from '../trip-total/included-bags';

/** How many bags of one kind a guest has on a journey, and the price of those that the bundle doesn't include. */
export interface BagCount {
  count: number;
  /** Null if none was bought. */
  total: number | null;
}

export interface BagCounts {
  carryOn: BagCount;
  checkedBags: BagCount;
}

type ByKey<T> = Partial<Record<string, T>>;

/** The bags of every guest on each journey. A journey's key is the reference of its first flight. */
export const buildBagsByFlight = ({ journeys, passengers }: Booking): ByKey<ByKey<BagCounts>> =>
  Object.fromEntries(
    journeys.map(({ segments: [first] }) => {
      const bagsOf = ({ value: { passengerKey, fees } }: Booking['passengers'][number]) => {
        const aboard = first?.passengerSegment.find(({ value }) => value.passengerKey === passengerKey)?.value;
        const included = getBundleIncludedBags(aboard?.bundleCode);
        const bought = (fees ?? []).filter(({ flightReference }) => flightReference === first?.flightReference);
        const codeOf = ({ ssrCode, code }: (typeof bought)[number]) => ssrCode ?? code;
        const bags = bought.filter((fee) => isBagSsr(codeOf(fee)));
        const countOf = (free: number, paid: typeof bought): BagCount => ({
          count: free + paid.length,
          total: paid.length ? sumFeeCharges(paid) : null,
        });
        const guestBags: BagCounts = {
          carryOn: countOf(
            included.carryOn,
            bags.filter((fee) => codeOf(fee) === SsrCode.CarryOn),
          ),
          checkedBags: countOf(
            included.checked,
            bags.filter((fee) => codeOf(fee) !== SsrCode.CarryOn),
          ),
        };
        return [passengerKey, guestBags] as const;
      };
      return [first?.flightReference ?? '', Object.fromEntries(passengers.map(bagsOf))] as const;
    }),
  );
