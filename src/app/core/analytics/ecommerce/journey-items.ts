/*
 * Turns each journey of a booking into analytics items: one for the flight itself and, where a
 * bundle was booked, one for the bundle. Both kinds take their description from `journeyFields`
 * and count the guests as quantity, so a price here is meant per guest.
 */
import type { Booking, Journey } from '../../model/booking/booking';
import { getFareTypeLabel } from '../../model/flights/fare-type-label';
import { roundAmount } from '../../model/money/amounts';
import { getJourneyBuddyDiscount } from '../../model/money/buddy-discount';
import { mergeFaresByPaxType, multiplyChargesByPaxType, sumFareCharges } from '../../model/money/fares';
import { sumServiceCharges } from '../../model/money/service-charges';
import type { EcommerceItem } from './ecommerce-item';
import { getFlightNumbers, journeyFields } from './journey-parameters';

/** A bundle's name in lower case; undefined for a code without one. */
export const getBundleVariant = (code: string | null | undefined) => getFareTypeLabel(code)?.toLowerCase();

/** The journey's average price per guest. */
export function getPricePerJourney(journey: Journey, { passengers }: Booking, isPoints = false, pointValue: number | null = null) {
  const charges = multiplyChargesByPaxType(mergeFaresByPaxType(journey), passengers);
  // The buddy discount applies to the whole journey, so it comes off before the division: charges
  // of 300 less a discount of 60 for 3 guests give 80 each.
  const total = sumFareCharges(charges, 1, false, isPoints, pointValue) - (getJourneyBuddyDiscount(journey)?.total ?? 0);
  // A booking without passengers divides by 1 and not by 0.
  return roundAmount(total / (passengers.length || 1));
}

export const getJourneyItemsFromBooking = (booking: Booking, isPoints = false, pointValue: number | null = null): EcommerceItem[] =>
  booking.journeys.map((journey) => ({
    ...journeyFields(journey, booking),
    item_id: 'journey',
    item_variant: journey.segments[0]?.fares?.[0]?.productClass ?? undefined,
    price: getPricePerJourney(journey, booking, isPoints, pointValue),
    quantity: booking.passengers.length,
    location_id: getFlightNumbers(journey).join(', '),
  }));

export const getBundleItems = (booking: Booking): EcommerceItem[] =>
  booking.journeys.flatMap((journey) => {
    const [segment] = journey.segments;
    const code = segment?.passengerSegment[0]?.value.bundleCode;
    // The empty list makes `flatMap` drop a journey without a bundle.
    if (!code) return [];
    const fees = booking.passengers[0]?.value.fees ?? [];
    // The flight reference has to match as well, because the same bundle code can occur on both
    // journeys. Only the first guest's fee is read, and the quantity stands for the others.
    const fee = fees.find((each) => each.code === code && each.flightReference === segment.flightReference);
    return {
      ...journeyFields(journey, booking),
      item_id: 'bundle',
      item_variant: getBundleVariant(code),
      price: sumServiceCharges(fee?.serviceCharges),
      quantity: booking.passengers.length,
      location_id: getFlightNumbers(journey).join(', '),
    };
  });
