import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, model, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { of, switchMap } from 'rxjs';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { AppPrice } from '../../widgets/price/app-price';
import { PaymentService } from '../purchase/payment-service';
import { PriceRow } from '../trip-total/price-row';
import { PromoCode } from '../trip-total/promo-code';

/** Takes a promo code for a new booking, and shows what it saves. */
@Component({
  selector: 'booking-mobile-payment-promo-code-card',
  imports: [AppPrice, PriceRow, PromoCode],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-promo-code
      prompt="Enter Code"
      [value]="userAppliedPromoCode()"
      [errorMessage]="promoError() ? promoErrorMessage() : null"
      [loading]="fetchingPromo()"
      [(typed)]="typed"
      (applyCode)="submitPromo.emit($event)"
      (focusin)="inputFocused.emit()"
      (input)="inputFocused.emit()"
    />
    <div role="status">
      @if (hasPromoDiscount() && userAppliedPromoCode()) {
        <app-price-row class="mt-3 border-t border-line pt-2!">
          Promo {{ userAppliedPromoCode() }} applied
          <app-price class="text-success" semibold openSans formatWithComma showNegatives size="sm" [amount]="-discount()" amount />
        </app-price-row>
      }
      @if (partialPromoMessage(); as message) {
        <p class="mt-1 text-xs leading-4 text-muted">{{ message }}</p>
      }
    </div>
  `,
})
export class PaymentPromoCodeCard {
  private readonly payment = inject(PaymentService);
  private readonly promo = inject(PromoCodeService);

  /** The last code was refused. */
  readonly promoError = input(false, { transform: booleanAttribute });
  readonly promoErrorMessage = input('');
  /** A code is being checked. */
  readonly fetchingPromo = input(false, { transform: booleanAttribute });
  readonly hasPromoDiscount = input(false, { transform: booleanAttribute });
  /** What is in the field. */
  readonly typed = model('');

  /** The traveller is back at the field, so the error of the last code no longer matters. */
  readonly inputFocused = output();
  readonly submitPromo = output<string>();

  protected readonly userAppliedPromoCode = toSignal(this.promo.userAppliedPromoCode$, { initialValue: '' });
  protected readonly partialPromoMessage = toSignal(
    this.promo.partialPromoCode$.pipe(switchMap((isPartial) => (isPartial ? this.promo.getPartialPromoMessage() : of('')))),
  );
  protected readonly discount = computed(() => {
    const ofBooking = this.payment.discountAmount();
    return ofBooking > 0 ? ofBooking : this.promo.totalDiscountAmount();
  });
}
