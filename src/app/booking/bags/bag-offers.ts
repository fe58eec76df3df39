import type { SpoilageFactors } from '../../core/booking/spoilage/spoilage-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { addAmounts } from '../../core/model/money/amounts';
import { getSoldBagSsrsPerJourney } from '../../core/requests/sold-bags';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import type { BagOption, GuestBags, JourneyPaxBags } from './bag-slots';
import { BAG_SLOTS, bagsModel, setupBags } from './bag-slots';
import { getChargedBags } from './paid-bags';

/** The bags on offer, with each guest's bundle price in place of the single price. */
export const mergeOffers = (aLaCarte: SsrAvailability, bundles: SsrAvailability): SsrAvailability => ({
  ...aLaCarte,
  journeySsrs: aLaCarte.journeySsrs.map(({ journeyKey, ssrs }) => {
    const bundled = bundles.journeySsrs.find((journey) => journey.journeyKey === journeyKey)?.ssrs;
    return {
      journeyKey,
      ssrs: ssrs.map((ssr) => {
        const own = bundled?.find(({ ssrCode }) => ssrCode === ssr.ssrCode)?.passengersAvailability;
        const passengersAvailability = ssr.passengersAvailability.map((offer) => own?.find(({ key }) => key === offer.key) ?? offer);
        return { ...ssr, passengersAvailability };
      }),
    };
  }),
});

export interface BagsToShow {
  /** The booking in the current session. */
  stateBooking: Booking;
  /** The last committed booking; for a new booking, the same as `stateBooking`. */
  committedBooking: Booking;
  offers: SsrAvailability;
  factors: SpoilageFactors;
  /** The journeys whose bags are edited. */
  journeyKeys: readonly string[];
  /** Whether bags from the last commit can still be removed from the journey. */
  canRemove: (journeyKey: string) => boolean;
  /** Guests of a travel agency have no included or preselected bags. */
  isTravelPro: boolean;
}

/** The bags each guest has and can buy, before the traveller changes anything. */
export function getBagsToShow(page: BagsToShow): JourneyPaxBags {
  const { stateBooking, committedBooking } = page;
  const [sold, committed] = [stateBooking, committedBooking].map(getSoldBagSsrsPerJourney);
  return setupBags(stateBooking, page.journeyKeys, (journeyKey, passengerKey) => {
    const ssrs = page.offers.journeySsrs.find((journey) => journey.journeyKey === journeyKey)?.ssrs;
    const journey = stateBooking.journeys.find((each) => each.journeyKey === journeyKey)!;
    const charged = getChargedBags(stateBooking, committedBooking, journey, page.factors).filter(
      (bag) => bag.passengerKey === passengerKey,
    );
    const optionOf = (blank: BagOption): BagOption => {
      const { ssrCode } = blank;
      const offer = ssrs
        ?.find((ssr) => ssr.ssrCode === (ssrCode as string))
        ?.passengersAvailability.find(({ value }) => value.passengerKey === passengerKey)?.value;
      const isBooked = !!sold![journeyKey]?.[passengerKey]?.includes(ssrCode);
      // A bag on a flight to which the guest is only changing isn't committed there yet, so it can be given up however soon the flight leaves.
      const previouslySelected = isBooked && !!committed![journeyKey]?.[passengerKey]?.includes(ssrCode);
      // Looks at the offer's own price, because a paid, non-refundable bag is also worth 0.
      const included = offer?.price === 0 && !page.isTravelPro;
      const payments = charged.filter((bag) => bag.ssrCode === (ssrCode as string)).map(({ worth }) => worth);
      // A bag that was paid for keeps its price even if a free upgrade includes it, because the payment isn't returned.
      const price = payments.length ? addAmounts(...payments) : (offer?.price ?? (isBooked ? 0 : Infinity));
      return {
        ssrCode,
        availability: { passengerKey, ssrKey: offer?.ssrKey ?? '', price },
        included,
        selected: included || isBooked,
        // A bag that is no longer sold can't be removed, because the guest couldn't get it back.
        removable: !isBooked || (!!offer && (!previouslySelected || page.canRemove(journeyKey))),
        previouslySelected,
      };
    };
    return Object.fromEntries(BAG_SLOTS.map((slot) => [slot, optionOf(bagsModel[slot])])) as GuestBags;
  });
}
