import type { ChosenBag } from '../../core/analytics/cart/cart-items';
import type { Booking } from '../../core/model/booking/booking';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { getSsrs } from '../../core/requests/booked-ssrs';
import type { SsrKeyCount } from '../../core/requests/missing-ssrs';
import { getSoldBagSsrsPerJourney } from '../../core/requests/sold-bags';
import type { BagOption, JourneyPaxBags } from './bag-slots';
import { BAG_SLOTS } from './bag-slots';

/** The bags that guests choose themselves. Bags included in the fare are neither bought nor returned. */
export const bagsToChoose = (bags: JourneyPaxBags): (ChosenBag & { option: BagOption })[] =>
  Object.entries(bags).flatMap(([journeyKey, guests]) =>
    Object.entries(guests).flatMap(([passengerKey, guestBags]) =>
      BAG_SLOTS.map((slot) => guestBags[slot])
        .filter(({ included }) => !included)
        .map((option) => ({ journeyKey, passengerKey, ssrCode: option.ssrCode, option })),
    ),
  );

/** The optional bags on the booking, the chosen ones, what these cost more, and the writes that turn the first into the second. */
export function getBagChanges(bags: JourneyPaxBags, booking: Booking) {
  const onBooking = getSoldBagSsrsPerJourney(booking);
  const all = bagsToChoose(bags);
  const isSold = ({ journeyKey, passengerKey, ssrCode }: ChosenBag) => !!onBooking[journeyKey]?.[passengerKey]?.includes(ssrCode);
  const sold = all.filter(isSold);
  const selected = all.filter(({ option }) => option.selected);
  const keysToRemove = sold
    .filter(({ option }) => !option.selected)
    // Bags are sold for the whole journey but booked on each flight.
    .flatMap(({ journeyKey, passengerKey, ssrCode }) =>
      getSsrs(booking, { journeyKeys: [journeyKey], passengerKeys: [passengerKey], ssrCodes: [ssrCode] }),
    )
    .map(({ ssrKey }) => ssrKey);
  const keysToAdd = selected
    .filter((bag) => !isSold(bag) && bag.option.availability.ssrKey)
    .map(({ option }): SsrKeyCount => ({ ssrKey: option.availability.ssrKey, count: 1 }));
  const named = (list: typeof all): ChosenBag[] => list.map(({ option: _, ...bag }) => bag);
  const priceOf = (list: typeof all) => addAmounts(...list.map(({ option }) => option.availability.price));
  const cost = subtractAmounts(priceOf(selected), priceOf(sold));
  return { sold: named(sold), selected: named(selected), cost, keysToRemove, keysToAdd };
}

/** Whether the guests' bags on these journeys have changed. */
export function haveBagsChanged(booking: Booking, previous: Booking, journeyKeys: readonly string[]) {
  const [now, then] = [booking, previous].map(getSoldBagSsrsPerJourney);
  const codesOf = (guests: Record<string, string[]> | undefined) =>
    JSON.stringify(Object.values(guests ?? {}).map((codes) => [...codes].sort()));
  return journeyKeys.some((journeyKey) => codesOf(now![journeyKey]) !== codesOf(then![journeyKey]));
}
