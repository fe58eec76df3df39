import { Flows } from '../../core/model/booking/booking-codes';
import { flowOf } from '../../core/navigation/flow';
import { parseSummaryQueryParams } from '../summary/summary-flow';

const queryOf = (url: string) => Object.fromEntries(new URLSearchParams(url.split('#')[0]!.split('?')[1]));

/** How the payment page at `url` sums up the purchase. The path determines the flow, whatever the query says. */
export const summaryOnShow = (url: string) => parseSummaryQueryParams({ ...queryOf(url), flow: flowOf(url) });

/** Which lines the costs have. A change earns no points, and without taxes its total isn't broken down. */
export function costsOnShow(url: string, { isChange, taxes }: { isChange: boolean; taxes: number }) {
  const isHidden = !!queryOf(url)['hideSubtotalBreakdown'];
  const isUntaxed = flowOf(url) === Flows.AdjustJourney ? taxes === 0 : taxes <= 0;
  return { showReward: !isChange && !isHidden, hideSubtotalBreakdown: isHidden || (isChange && isUntaxed) };
}
