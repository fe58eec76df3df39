import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { applyPromotion } from '../world/promotion';
import { promotions } from '../world/special-cases';
import { dollars } from './flight-forms';
import { bookingOf, changed } from './session-booking';

function applyPromoCode({ input }: Wire, call: Call) {
  const booking = bookingOf(call);
  const code = String(input.promoCode).trim().toUpperCase();
  const promotion = promotions[code];
  if (!promotion) throw new Refusal('PC3', 'There is no such code.');
  if (promotion.refusal) throw new Refusal(promotion.refusal, promotion.what);
  if (promotion.refusalWhenPaid && !input.preview) {
    applyPromotion(booking, null, {});
    throw new Refusal(promotion.refusalWhenPaid, promotion.what);
  }
  const { fares, extras } = applyPromotion(booking, code, promotion);
  return {
    ...changed(booking),
    totalDiscountAmount: dollars(fares + extras),
    baseFareDiscountAmount: dollars(fares),
    addonsDiscountAmount: dollars(extras),
    taxDiscountAmount: 0,
  };
}

/** Promotion codes for the session's booking. */
export const promoCode: Service = {
  path: 'gateway/promo-code',
  operations: { ApplyPromoCode: { applyPromoCode } },
};
