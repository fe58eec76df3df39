import type { Booking } from '../../core/model/booking/booking';
import { addAmounts } from '../../core/model/money/amounts';
import { getSoldBagSsrsPerJourney } from '../../core/requests/sold-bags';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import type { SpoilageFactors } from '../../core/booking/spoilage/spoilage-data-service';
import type { BagOption, GuestBags, JourneyPaxBags } from './bag-slots';
import { BAG_SLOTS, bagsModel, setupBags } from './bag-slots';
import { getChargedBags } from './paid-bags';

/** What can be bought, with each guest's bundle price in the place of the single bag's. */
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
  /** As the session holds it. */
  stateBooking: Booking;
  /** As last committed; of a new booking the same. */
  committedBooking: Booking;
  /** The merged offers. */
  offers: SsrAvailability;
  factors: SpoilageFactors;
  /** The journeys whose bags are edited. */
  journeyKeys: readonly string[];
  /** Whether bags of the last commit may still be given back on the journey. */
  canRemove: (journeyKey: string) => boolean;
  /** An agency's guests have nothing included and nothing chosen beforehand. */
  isTravelPro: boolean;
}

/** The bags that every guest has and can have, as they stand before the first press. */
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
      const previouslySelected = !!committed![journeyKey]?.[passengerKey]?.includes(ssrCode);
      // Judged by the offer itself: a paid bag of which nothing comes back is worth 0 too.
      const included = offer?.price === 0 && !page.isTravelPro;
      const payments = charged.filter((bag) => bag.ssrCode === (ssrCode as string)).map(({ worth }) => worth);
      const worth = payments.length ? addAmounts(...payments) : (offer?.price ?? (isBooked ? 0 : Infinity));
      return {
        ssrCode,
        availability: { passengerKey, ssrKey: offer?.ssrKey ?? '', price: included ? 0 : worth },
        included,
        selected: included || isBooked,
        // A bag that isn't sold any more could not be had back.
        removable: !isBooked || (!!offer && (!previouslySelected || page.canRemove(journeyKey))),
        previouslySelected,
      };
    };
    return Object.fromEntries(BAG_SLOTS.map((slot) => [slot, optionOf(bagsModel[slot])])) as GuestBags;
  });
}
