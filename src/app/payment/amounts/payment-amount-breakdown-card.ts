import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import type { TemplateRef } from '@angular/core';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import type { HotelProperty } from '../../travel-commerce/hotels/hotel-property';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import { AppPrice } from '../../widgets/price/app-price';
import { UiPrice } from '../../widgets/price/ui-price';
import { PaymentService } from '../purchase/payment-service';
import { DUE_AT_DESK } from '../trip-total/add-on-category';
import { FigureBefore } from '../trip-total/figure-before';
import { InfoButton } from '../trip-total/info-button';
import { PointsPipe } from '../trip-total/points-pipe';
import { PriceRow } from '../trip-total/price-row';
import { baseFareFigures } from './base-fare';
import { CardholderDiscount } from './cardholder-discount';

/** Breaks down the price of the booking, and says which part of it points and credits pay. The page shows what is left to pay. */
@Component({
  selector: 'booking-mobile-payment-amount-breakdown-card',
  imports: [
    CardholderDiscount,
    AppPrice,
    CurrencyPipe,
    FigureBefore,
    InfoButton,
    NgTemplateOutlet,
    PointsPipe,
    PriceRow,
    Skeleton,
    TooltipV2,
    UiPrice,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './payment-amount-breakdown-card.html',
})
export class PaymentAmountBreakdownCard {
  protected readonly payment = inject(PaymentService);
  protected readonly dueAtDesk = DUE_AT_DESK;
  private readonly promo = inject(PromoCodeService);
  private readonly store = inject(StoreService);
  private readonly flags = inject(FeatureFlagService);
  private readonly storage = inject(StorageService);
  private readonly expedia = inject(ExpediaService);

  /** For a change without any taxes. */
  readonly hideSubtotalBreakdown = input(false, { transform: booleanAttribute });
  readonly showReward = input(false, { transform: booleanAttribute });
  /** Undefined while the estimate is loading; null if it is unknown. */
  readonly totalTavroPointEarn = input<number | null>();
  readonly farePointsNewBooking = input(0);
  readonly hotel = input<HotelProperty | null>();
  /** Adds the total from which payments, points and credits are taken off. */
  readonly showsTotal = input(false, { transform: booleanAttribute });
  readonly buddyDiscountTooltip = input<TemplateRef<unknown> | null>();

  readonly taxesAndFeesClick = output();
  readonly hotelBreakdownClick = output();
  readonly tavroPointEarnClick = output();

  private readonly displayBundlesAsPoints = this.flags.isEnabledSignal(FeatureFlag.BundlePoints);
  protected readonly isCardHolder = toSignal(this.store.isCardHolder$, { requireSync: true });

  protected readonly hasFarePoints = this.payment.farePointsInServiceChargesNewBooking;
  protected readonly addOns = this.payment.bookingAncillariesAmount;
  protected readonly hideBookingAncillariesPrice = computed(
    () => this.displayBundlesAsPoints() && !this.addOns().price && this.addOns().points > 0,
  );
  protected readonly bundlePoints = computed(() => (this.displayBundlesAsPoints() ? this.addOns().points : 0));

  // The regular price without the card holder's discount, in points
  private readonly storedFarePoints = toSignal(this.storage.getItem<number>(StorageKey.CardholderOriginalBaseFarePoints));
  private readonly storedBundlePoints = toSignal(this.storage.getItem<number>(StorageKey.CardholderOriginalBundlePoints));
  private readonly showCardholderDiscount = computed(
    () =>
      (this.storedFarePoints() ?? 0) + (this.storedBundlePoints() ?? 0) > 0 &&
      this.isCardHolder() &&
      this.flags.isEnabledSync(FeatureFlag.CardholderIncentivePricing),
  );
  protected readonly originalBaseFarePoints = computed(() => (this.showCardholderDiscount() && this.storedFarePoints()) || 0);
  protected readonly originalBundlePoints = computed(() => (this.showCardholderDiscount() && this.storedBundlePoints()) || 0);
  protected readonly cardholderDiscountAmount = computed(() =>
    this.showCardholderDiscount()
      ? this.originalBaseFarePoints() + this.originalBundlePoints() - (this.farePointsNewBooking() + this.addOns().points)
      : 0,
  );

  private readonly buddyFare = computed(() => this.payment.buddyDiscount()?.discounts.fare ?? 0);
  protected readonly baseFare = computed(() => {
    const promoTotal = this.promo.totalDiscountAmount();
    return baseFareFigures(this.payment.baseFareAmount(), {
      buddyFare: this.buddyFare(),
      promoTotal,
      // For a code that a booked trip already has, only the trip itself says what it saves.
      promoBaseFare: promoTotal ? this.promo.baseFareDiscountAmount() : Math.max(this.payment.discountAmount(), 0),
    });
  });
  /** False if the trip's total is also the amount due. */
  protected readonly isPartPaid = computed(() => {
    const { amountPaid, appliedPoints, appliedFlightCredits } = this.payment;
    return [amountPaid(), appliedPoints(), appliedFlightCredits()].some((amount) => amount > 0);
  });

  protected readonly totalLabel = computed(() => {
    if (!this.payment.originalBooking()) return 'Trip Total';
    // What was owed for the trip before is also paid now.
    return this.payment.owedBefore() ? 'Total' : 'Change Total';
  });

  /** A hotel that was chosen for another trip isn't part of a change. */
  protected readonly hasHotel = computed(() => this.payment.isNewBooking() && this.expedia.hasSelectedHotel());
  protected readonly room = computed(() => (this.hasHotel() ? this.hotel()?.selectedRoom : null));
}
