import type { Booking } from '../../../core/model/booking/booking';
import { BAG_SSR_CODES, CHECKED_BAG_SSR_CODES, SsrCode } from '../../../core/model/booking/ssr-codes';
import { subtractAmounts } from '../../../core/model/money/amounts';
import { shortDollars } from '../../../core/model/money/whole-prices';
import { getSoldBagSsrsPerJourney } from '../../../core/requests/sold-bags';
import type { SsrAvailability } from '../../../core/requests/ssr-availability';
import { getAvailableSsrs } from '../../../core/requests/ssr-availability';

/** Another bag for a booked trip. */
export interface BagOffer {
  imageSrc: string;
  title: string;
  body: string;
  /** In dollars. */
  price: number;
  /** The key needed to sell the bag. */
  ssrKey: string;
}

const MOST_BAGS = BAG_SSR_CODES.length;
/** The price of a bag at the airport, in dollars. */
const AIRPORT_PRICE = 75;

/** The first guest's bags on the first journey. */
function getBagSsrs(booking: Booking): string[] {
  const [journey] = booking.journeys;
  const guest = journey?.segments[0]?.passengerSegment[0]?.value.passengerKey ?? '';
  return getSoldBagSsrsPerJourney(booking)[journey?.journeyKey ?? '']?.[guest] ?? [];
}

/** Whether any guest lacks one of these bags on any journey. */
export const isBagMissing = (booking: Booking, codes: readonly SsrCode[]) =>
  Object.values(getSoldBagSsrsPerJourney(booking)).some((guests) =>
    Object.values(guests).some((bags) => codes.some((code) => !bags.includes(code))),
  );

/** Only a single guest on a one-way trip can be offered another bag. */
export function shouldOfferMoreBags(booking: Booking): boolean {
  const [journey, ...others] = booking.journeys;
  return !others.length && journey?.segments[0]?.passengerSegment.length === 1 && getBagSsrs(booking).length < MOST_BAGS;
}

/** A carry-on if the guest has none, or else the next checked bag; null if that is no longer on sale. */
export function bagOfferFor(booking: Booking, availability: SsrAvailability): BagOffer | null {
  const bags = getBagSsrs(booking);
  const isCarryOn = !bags.includes(SsrCode.CarryOn);
  const code = isCarryOn ? SsrCode.CarryOn : CHECKED_BAG_SSR_CODES[bags.length - 1];
  const [offer] = code ? getAvailableSsrs(availability, { ssrCodes: [code] }) : [];
  const { price, ssrKey } = offer?.passengersAvailability[0]?.value ?? {};
  if (typeof price !== 'number' || !ssrKey) return null;
  const saving = subtractAmounts(AIRPORT_PRICE, price);
  return { price, ssrKey, ...(isCarryOn ? carryOnWords(saving) : checkedBagWords(saving)) };
}

const carryOnWords = (saving: number) => ({
  imageSrc: '/assets/icons/UpsellCarryOnBag.svg',
  title: 'Lock in the Lowest Price',
  body: saving > 0 ? `Save up to ${shortDollars(saving)} per carry-on bag by adding it now.` : 'Add your carry-on bag now.',
});

const checkedBagWords = (saving: number) => ({
  imageSrc: '/assets/icons/UpsellCheckBag.svg',
  title: 'Save on Checked Bags',
  body: `Add a checked bag now${saving > 0 ? ` to save ${shortDollars(saving)}` : ''}. Prices go up at the airport.`,
});
