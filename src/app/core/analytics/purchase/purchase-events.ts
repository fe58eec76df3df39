import { inject, Injectable } from '@angular/core';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import { ErrorService } from '../../../platform/errors/error-service';
import type { Booking } from '../../model/booking/booking';
import type { TravelCommerceItem } from '../../model/booking/purchase';
import { StoreService } from '../../state/store-service';
import { CartTally } from '../cart/cart-tally';
import { pushEcommerce } from '../ecommerce/push-ecommerce';
import type { SelectedHotel } from '../ecommerce/selected-extras';
import { SelectedExtras } from '../ecommerce/selected-extras';
import type { ChangeKind } from './booking-change';
import { compareBookings } from './booking-change';
import { hashBookingEmail } from './hash-booking-email';
import { getSuccessfulPurchase } from './new-booking';
import type { PurchaseContext } from './purchase-context';

/** The payment method that the traveller chose. */
export interface ChosenPayment {
  selectedPaymentMethod?: string | null;
}

/** What other companies have sold with a new booking. What the traveller has selected in the app may not have been bought. */
export interface BoughtExtras {
  car?: TravelCommerceItem;
  hotel?: SelectedHotel;
  /** In dollars. */
  insurancePremium?: number;
}

/** Reports purchases and refunds once they are committed. Errors in here never reach the traveller. */
@Injectable({ providedIn: 'root' })
export class PurchaseEvents {
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly errors = inject(ErrorService);
  private readonly extras = inject(SelectedExtras, { optional: true });
  private readonly store = inject(StoreService);
  private readonly tally = inject(CartTally);

  async sendSuccessfulPurchase(booking: Booking, payment?: ChosenPayment | null, bought: BoughtExtras = {}, includeTdc = true) {
    this.tally.reset();
    try {
      // Built right away, because the order is cleared as soon as the booking is made.
      const purchase = getSuccessfulPurchase(booking, this.contextOf(payment, bought), includeTdc);
      pushEcommerce(this.analytics, 'purchase', purchase, { hashed_email: await hashBookingEmail(booking) });
    } catch (error) {
      this.errors.processError(new Error('Analytics purchase event not created properly'), { reason: error });
    }
  }

  /** For a change to a committed booking. `previousBooking` is the version before the change. */
  async sendSuccessfulPostBookingPurchase(
    booking: Booking,
    previousBooking: Booking,
    payment?: ChosenPayment | null,
    kind: ChangeKind = {},
  ) {
    this.tally.reset();
    try {
      const { refund, purchase } = compareBookings(booking, previousBooking, this.contextOf(payment), kind);
      const hashed_email = await hashBookingEmail(booking);
      if (refund) pushEcommerce(this.analytics, 'refund', refund);
      if (purchase) pushEcommerce(this.analytics, 'purchase', purchase, { hashed_email });
    } catch (error) {
      this.errors.processError(new Error('Analytics post-purchase event not created properly'), { reason: error });
    }
  }

  sendCancellationEvent(booking: Booking, previousBooking: Booking, payment?: ChosenPayment | null, involuntaryChange = false) {
    return this.sendSuccessfulPostBookingPurchase(booking, previousBooking, payment, { cancellation: true, involuntaryChange });
  }

  private contextOf(payment?: ChosenPayment | null, bought: BoughtExtras = { car: this.extras?.getCar() }): PurchaseContext {
    const { car, hotel, insurancePremium } = bought;
    return {
      extras: {
        getCar: () => car,
        getHotel: () => hotel,
        getInsurancePremium: () => insurancePremium,
        getRentalCompany: (code) => this.extras?.getRentalCompany(code),
      },
      car,
      hotel,
      worth: this.store.loyaltyPointsRewardMultiplierSubject.value,
      paymentMethod: payment?.selectedPaymentMethod ?? '',
      onUnknownCharge: (error) => this.errors.processError(error),
    };
  }
}
