/*
 * Compares the bags of two states of a booking, journey by journey. `getBagDifferences` matches
 * journeys by key, `bagsOf` reads the bags of each, and `addAncillaryDetails` writes what is found
 * on one side only into a shared result, with separate entries for added and removed bags.
 */
import type { AncillaryDifferences } from '../model/booking/ancillary-differences';
import { addAncillaryDetail, noAncillaryDifferences } from '../model/booking/ancillary-differences';
import type { Booking, Designator, Journey } from '../model/booking/booking';
import { BAG_SSR_CODES, SsrCode } from '../model/booking/ssr-codes';
import { counted } from '../model/wording';
import type { GuestSsr } from './booked-ssrs';
import { getSsrs } from './booked-ssrs';

/** Adds the bags of one journey to the differences, under the journey's name. */
export function addAncillaryDetails(
  bags: readonly Pick<GuestSsr, 'ssrCode'>[],
  differences: AncillaryDifferences,
  isAdded: boolean,
  { origin, destination }: Designator,
) {
  if (!bags.length) return;
  const carryOns = bags.filter(({ ssrCode }) => ssrCode === (SsrCode.CarryOn as string)).length;
  // Whatever isn't a carry-on counts as checked, so callers must pass bags only. With `COB`, `CB1`
  // and `CB2` this gives 3 - 1 = 2.
  const checked = bags.length - carryOns;
  const details = [...(carryOns ? [counted(carryOns, 'carry-on bag')] : []), ...(checked ? [counted(checked, 'checked bag')] : [])];
  const title = `${origin} - ${destination}: ${counted(bags.length, 'bag')} ${isAdded ? 'added' : 'removed'}`;
  addAncillaryDetail(differences, isAdded, { title, details }, bags.length);
}

/**
 * Looks at the first segment alone, because a bag is booked on each flight of a journey and would
 * otherwise be counted repeatedly.
 */
const bagsOf = ({ journeyKey, segments }: Journey) =>
  getSsrs({ journeys: [{ journeyKey, segments: segments.slice(0, 1) }] as Journey[] }, { ssrCodes: BAG_SSR_CODES });

/** The bags that the booking has gained and lost compared with `previous`. A bag with another key counts as another bag. */
export function getBagDifferences(booking: Booking, previous?: Booking | null): AncillaryDifferences {
  const differences = noAncillaryDifferences();
  const beyond = (bags: GuestSsr[], others: GuestSsr[]) => bags.filter(({ ssrKey }) => !others.some((other) => other.ssrKey === ssrKey));
  for (const journey of booking.journeys) {
    const before = previous?.journeys.find(({ journeyKey }) => journeyKey === journey.journeyKey);
    // A new journey has nothing to compare with, so all its bags count as added.
    const [now, then] = [bagsOf(journey), before ? bagsOf(before) : []];
    addAncillaryDetails(beyond(now, then), differences, true, journey.designator);
    if (before) addAncillaryDetails(beyond(then, now), differences, false, before.designator);
  }
  // The loop above runs over the present journeys, so those found only in `previous` are handled
  // here, with all their bags as removed.
  for (const gone of previous?.journeys ?? [])
    if (!booking.journeys.some(({ journeyKey }) => journeyKey === gone.journeyKey))
      addAncillaryDetails(bagsOf(gone), differences, false, gone.designator);
  return differences;
}
