import type { Booking, Journey, Segment } from '../../model/booking/booking';
import { FeeCode } from '../../model/booking/fee-codes';
import type { TravelCommerceItem } from '../../model/booking/purchase';
import type { ExtraSsrCode } from '../../model/booking/ssr-codes';
import { BAG_SSR_CODES, getBroadBagType, SsrCode } from '../../model/booking/ssr-codes';
import { addAmounts, roundAmount } from '../../model/money/amounts';
import { getSsrsFromSegment } from '../../requests/booked-ssrs';
import { getMatchingSeats, getSeatSection } from '../../seats/booked-seats';
import { getRentalCarItems } from '../ecommerce/car-item';
import type { EcommerceItem } from '../ecommerce/ecommerce-item';
import { getHotelItem } from '../ecommerce/hotel-item';
import { buildInsuranceItem } from '../ecommerce/insurance-item';
import { getBundleItems, getBundleVariant, getJourneyItemsFromBooking } from '../ecommerce/journey-items';
import { formatPassengerPosition, journeyFields, stationsOf, timesOf } from '../ecommerce/journey-parameters';
import { getLatestFeeAmount } from '../ecommerce/latest-fee';
import type { SelectedExtras, SelectedHotel } from '../ecommerce/selected-extras';

type Builder = (journey: Journey, segment: Segment, position: number) => EcommerceItem[];

const ofEachSegment = ({ journeys }: Booking, build: Builder) =>
  journeys.flatMap((journey) => journey.segments.flatMap((segment, position) => build(journey, segment, position)));

/** The special services of a segment, each with the last amount that its guest paid under the fee's code. */
const pricedSsrs = ({ passengers }: Booking, segment: Segment, ssrCodes: readonly string[], feeCode?: FeeCode) =>
  getSsrsFromSegment(segment, ...ssrCodes).map(({ passengerKey, ssr }) => ({
    passengerKey,
    ssrCode: ssr.ssrCode,
    price: getLatestFeeAmount(passengers, segment.flightReference, passengerKey, feeCode ?? ssr.ssrCode),
  }));

export const getSeatItems = (booking: Booking) =>
  ofEachSegment(booking, (journey, segment, position) =>
    getMatchingSeats(segment).flatMap(({ passengerKey, seat }) => {
      const price = roundAmount(getLatestFeeAmount(booking.passengers, segment.flightReference, passengerKey, FeeCode.Seat));
      if (!price) return [];
      return {
        ...journeyFields(journey, booking),
        ...timesOf(segment),
        item_id: 'seat',
        item_variant: getSeatSection(seat),
        item_category5: `${position + 1} of ${journey.segments.length}`,
        price,
        quantity: 1,
        location_id: seat.unitDesignator,
      };
    }),
  );

export const getBagItems = (booking: Booking) =>
  ofEachSegment(booking, (journey, segment) =>
    pricedSsrs(booking, segment, BAG_SSR_CODES)
      .filter(({ price }) => roundAmount(price))
      .map(({ passengerKey, ssrCode, price }) => ({
        ...journeyFields(journey, booking),
        item_id: 'bag',
        item_variant: getBroadBagType({ ssrCode }),
        price: roundAmount(price),
        quantity: 1,
        location_id: formatPassengerPosition(passengerKey, booking),
      })),
  );

export const getWifiItem = (booking: Booking) =>
  ofEachSegment(booking, (journey, segment) =>
    pricedSsrs(booking, segment, [SsrCode.Wifi], FeeCode.Wifi).map(({ price }) => ({
      ...journeyFields(journey, booking),
      ...timesOf(segment),
      item_id: 'wifi',
      item_variant: 'wifi',
      price,
      quantity: 1,
    })),
  );

export function getPetItems(booking: Booking) {
  const bundleCode = booking.journeys[0]?.segments[0]?.passengerSegment[0]?.value.bundleCode;
  return ofEachSegment(booking, (journey, segment) =>
    pricedSsrs(booking, segment, [SsrCode.PetInCabin], FeeCode.PetInCabin).map(({ price }) => ({
      ...journeyFields(journey, booking),
      item_id: 'pet',
      item_variant: getBundleVariant(bundleCode),
      price,
      quantity: 1,
    })),
  );
}

/** One item with the total that all guests paid for a service on the whole trip. */
function getTotalItem(booking: Booking, id: string, ssrCode: SsrCode, feeCode: FeeCode): EcommerceItem[] {
  const segments = booking.journeys.flatMap((journey) => journey.segments);
  const price = addAmounts(...segments.flatMap((segment) => pricedSsrs(booking, segment, [ssrCode], feeCode)).map((ssr) => ssr.price));
  return price > 0 ? [{ ...stationsOf(booking.journeys[0]!), item_id: id, price, quantity: 1 }] : [];
}

export const getOfopItems = (booking: Booking) => getTotalItem(booking, 'OFOP', SsrCode.RefundableToOriginalFormOfPayment, FeeCode.OFOP);

export const getTqbyItems = (booking: Booking) => getTotalItem(booking, 'priority_boarding', SsrCode.TavroBy, FeeCode.PriorityBoarding);

const getExtraItems = (booking: Booking): Record<ExtraSsrCode, EcommerceItem[]> => ({
  [SsrCode.Wifi]: getWifiItem(booking),
  [SsrCode.PetInCabin]: getPetItems(booking),
  [SsrCode.RefundableToOriginalFormOfPayment]: getOfopItems(booking),
  [SsrCode.TavroBy]: getTqbyItems(booking),
});

export interface Bought {
  extras: SelectedExtras | null;
  car?: TravelCommerceItem;
  hotel?: SelectedHotel;
  isPoints?: boolean;
  pointValue?: number | null;
}

/** All items of a booking, in the order that analytics expects. */
export function getItems(booking: Booking, { extras, car, hotel, isPoints, pointValue }: Bought): EcommerceItem[] {
  const premium = extras?.getInsurancePremium();
  const { [SsrCode.Wifi]: wifi, [SsrCode.PetInCabin]: pets, ...others } = getExtraItems(booking);
  return [
    ...getJourneyItemsFromBooking(booking, isPoints, pointValue),
    ...getBundleItems(booking),
    ...getSeatItems(booking),
    ...getBagItems(booking),
    ...wifi,
    ...pets,
    ...getRentalCarItems(booking, car, extras),
    ...(premium === undefined ? [] : [buildInsuranceItem(booking, premium)]),
    ...Object.values(others).flat(),
    ...getHotelItem(booking, hotel),
  ];
}
