import type { ChosenBag } from '../../core/analytics/cart/cart-items';
import { getSoldBagSsrsPerJourney } from '../../core/requests/sold-bags';
import { bagsToChoose } from './bag-changes';
import { isInTheMaking } from './bags-flow';
import type { LoadedBags } from './bags-service';

/**
 * The journey and the guest with which a visit begins: preferably on the journey that the traveller wants to edit, and with bags that have
 * changed since the last commit. Travellers come back to correct those. In a new booking, all bags that were bought count as changed.
 *
 * `passengerKey` is the guest in the address. It stays there while the traveller chooses bags for others, so changed bags count more.
 */
export function firstBagsOf(
  { flow, stateBooking, committedBooking, journeyPaxBags }: LoadedBags,
  journeyKey?: string,
  passengerKey?: string,
): Partial<ChosenBag> {
  const sold = getSoldBagSsrsPerJourney(committedBooking);
  const wasSold = (bag: ChosenBag) => {
    // By position, because guests keep their bags when another flight replaces theirs.
    const before = committedBooking.journeys[stateBooking.journeys.findIndex((journey) => journey.journeyKey === bag.journeyKey)];
    return !isInTheMaking(flow) && !!sold[before?.journeyKey ?? '']?.[bag.passengerKey]?.includes(bag.ssrCode);
  };
  const changed = bagsToChoose(journeyPaxBags).filter(
    (bag) => (!journeyKey || bag.journeyKey === journeyKey) && bag.option.selected !== wasSold(bag),
  );
  return changed.find((bag) => bag.passengerKey === passengerKey) ?? changed[0] ?? { journeyKey, passengerKey };
}
