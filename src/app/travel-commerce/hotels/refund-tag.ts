import { penaltySize } from '../../core/model/hotels/cancellation-penalties';
import type { Day } from '../../core/model/hotels/hotel-record';
import { airlineNow } from '../../core/model/time/airline-now';
import type { Penalties, PenaltyWindow, Ranges } from './penalty-windows';
import { formatHotelTime, instantOf, isFullCost, isLost, mergePenaltyWindows, nightsBetween, startOfStay } from './penalty-windows';

/** A short label that says whether a room is refundable, with its colours. */
export interface RefundTag {
  text: string;
  textColor: string;
  bgColor: string;
}

const green = (text: string): RefundTag => ({ text, textColor: '#15803d', bgColor: '#dcfce7' });

export function buildRefundTag(
  checkIn: Day,
  checkOut: Day,
  total: number,
  refundable: boolean,
  windows?: Penalties,
  ranges?: Ranges,
  now = airlineNow(),
): RefundTag {
  const nights = nightsBetween(checkIn, checkOut);
  if (isLost(total, nights, refundable, windows, ranges, now)) {
    return { text: 'Non-refundable', textColor: '#374151', bgColor: '#f3f4f6' };
  }
  if (refundable && !windows?.length && !ranges?.length) return green('Refundable');
  const merged = mergePenaltyWindows(checkIn, windows);
  const full = merged.filter((window) => isFullCost(window, nights, total));
  if (!reachesIntoStay(full, checkIn)) return green('Partially refundable');
  const isPartial = merged.some((window) => !full.includes(window) && penaltySize(window) > 0);
  const until = formatHotelTime(full[0]!.start, 'MM/DD/YYYY');
  return green(`${isPartial ? 'Partially refundable' : 'Refundable'} until ${until}`);
}

/** Whether the windows run without a gap from before the arrival into the stay. */
function reachesIntoStay(windows: PenaltyWindow[], checkIn: Day) {
  const [first, last] = [windows[0], windows.at(-1)];
  if (!first || !last) return false;
  const arrival = instantOf(startOfStay(checkIn, first));
  const hasGap = windows.some(({ end }, i) => !!windows[i + 1] && instantOf(end) < instantOf(windows[i + 1]!.start));
  return !hasGap && instantOf(first.start) < arrival && instantOf(last.end) >= arrival;
}
