import type { Service, Wire } from '../kernel/call';
import { scheduleOf } from '../world/booking';
import { addJourney, newBooking } from '../world/sale';
import type { Charge } from '../world/taxes';
import { infantTaxesOf } from '../world/taxes';
import { sumOf, totalsOf } from '../world/totals';
import { journeyTotals } from './booking-form';
import { readChoices } from './booking-trips';
import { amountOf, dollars } from './flight-forms';
import { done } from './session-booking';

const chargeForm = (charge: Charge) => ({
  amount: amountOf(charge),
  code: charge.code,
  collectType: 'SellerChargeable',
  currencyCode: 'USD',
  detail: null,
  foreignAmount: amountOf(charge),
  foreignCurrencyCode: 'USD',
  ticketCode: null,
  type: charge.type,
});

function passengerFare(passengerType: string, charges: Charge[]) {
  const fareAmount = dollars(sumOf(charges));
  return {
    passengerType,
    fareAmount,
    discountedFare: fareAmount,
    publishedFare: fareAmount,
    revenueFare: fareAmount,
    fareDiscountCode: null,
    passengerDiscountCode: null,
    loyaltyPoints: charges.reduce((points, { type, amount }) => (type === 'FarePoints' ? points + amount : points), 0),
    multiplier: 1,
    serviceCharges: charges.map(chargeForm),
  };
}

/** Prices a trip as the sale would, including lap infants, but sells nothing. */
function bookingQuote({ journeys: choices, passengers, infantCount }: Wire) {
  const booking = newBooking({ types: passengers.types, infantCount: infantCount ?? 0 });
  for (const choice of readChoices(choices, booking.guests.length)) addJourney(booking, choice);
  const { total, points } = totalsOf(booking);
  const types = [...new Set(booking.guests.map(({ type }) => type))];
  const alone = booking.journeys.map((journey) => ({ ...booking, journeys: [journey] }));
  return {
    quote: {
      breakdown: {
        journeyTotals: alone.map((each) => ({
          journeyKey: each.journeys[0]!.key,
          ...journeyTotals(each),
        })),
        totalAmount: dollars(total),
        totalPoints: points,
      },
      journeys: booking.journeys.map((journey) => ({
        journeyKey: journey.key,
        segments: scheduleOf(journey).segments.map((segment, i) => ({
          segmentKey: segment.key,
          fares: [
            {
              fareKey: `${journey.fareClass}.${segment.key}`,
              productClass: journey.fareClass,
              passengerFares: [
                ...types.map((type) => passengerFare(type, journey.charges[i]!)),
                ...(infantCount ? [passengerFare('INFT', infantTaxesOf(segment))] : []),
              ],
            },
          ],
        })),
      })),
    },
    ...done,
  };
}

/** The price of a trip before it is sold. */
export const quote: Service = {
  path: 'gateway/availability',
  operations: { quote: { bookingQuote } },
};
