import type { Signal } from '@angular/core';
import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { StoreService } from '../../core/state/store-service';
import { getActiveCarItemFromOrder } from '../../travel-commerce/cars/car-items';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { PaymentService } from '../purchase/payment-service';
import { buildTripTotalData } from './build-trip-total-data';
import { buildTripTotalCar } from './trip-total-car';
import type { TripTotalData, TripTotalPointsEarned } from './trip-total-data';
import { toTripTotalHotel } from './trip-total-hotel';

/** The current trip total of the purchase; null until there is a booking. Call it where services can be injected. */
export function liveTripTotal(pointsEarned: Signal<TripTotalPointsEarned | null | undefined>): Signal<TripTotalData | null> {
  const [payment, expedia, promo] = [inject(PaymentService), inject(ExpediaService), inject(PromoCodeService)];
  const tier = toSignal(inject(StoreService).loyaltyTierSubject);
  const appliedCode = toSignal(promo.userAppliedPromoCode$, { initialValue: '' });
  return computed(() => {
    const breakdown = payment.breakdownData();
    return (
      breakdown &&
      buildTripTotalData({
        ...breakdown,
        displayBundlesAsPoints: payment.displayBundlesAsPoints(),
        hotel: payment.isNewBooking() ? toTripTotalHotel(expedia.getSelectedHotelIfEnabled()) : null,
        car: buildTripTotalCar(getActiveCarItemFromOrder(payment.order())),
        insuranceAmount: payment.isPurchasingInsurance() ? payment.insurancePrice() : null,
        promoCode: appliedCode() || promo.bookingPromoCode() || null,
        promoDiscounts: promo.discountData(),
        loyaltyTier: tier()?.level,
        tavroPointsEarned: pointsEarned(),
      })
    );
  });
}
