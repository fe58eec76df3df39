import type { Booking } from './booking';
import type { Promotion } from './special-cases';
import { BAG_CODES } from './special-services';
import type { Charge } from './taxes';

const isDiscount = ({ type }: Charge) => type === 'PromotionDiscount';

/** Takes a percentage off a price in a list of charges, in place of an earlier promotion's discount. */
function discount(charges: Charge[], priceType: string, percent: number, code: string | null): number {
  const kept = charges.filter((charge) => !isDiscount(charge));
  const price = kept.reduce((sum, { type, amount }) => (type === priceType ? sum + amount : sum), 0);
  const amount = Math.round((price * percent) / 100);
  charges.splice(0, charges.length, ...kept, ...(amount && code ? [{ type: 'PromotionDiscount', code, amount }] : []));
  return amount;
}

/** Applies a promotion to the booking, or removes the last one if there is no code. Returns the discount for all guests, in cents. */
export function applyPromotion(
  booking: Booking,
  code: string | null,
  { percentOffFare = 0, percentOffBags = 0, firstJourneyOnly }: Omit<Promotion, 'what'>,
) {
  booking.promotion = code;
  const fares = booking.journeys.flatMap(({ charges }, i) =>
    charges.map((segment) => discount(segment, 'FarePrice', firstJourneyOnly && i > 0 ? 0 : percentOffFare, code)),
  );
  const fees = booking.guests
    .flatMap((guest) => guest.fees)
    .map((fee) => discount(fee.charges, 'ServiceCharge', BAG_CODES.includes(fee.code) ? percentOffBags : 0, code));
  const sum = (amounts: number[]) => amounts.reduce((a, b) => a + b, 0);
  return { fares: sum(fares) * booking.guests.length, extras: sum(fees) };
}
