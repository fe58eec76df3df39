import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, effect, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { of, switchMap } from 'rxjs';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { PaymentService } from '../purchase/payment-service';
import { PriceRow } from '../trip-total/price-row';

/** Takes a promotion's code for a new booking, and tells what it saves. */
@Component({
  selector: 'booking-mobile-payment-promo-code-card',
  imports: [ButtonsLoading, ButtonsSecondary, CurrencyPipe, FieldLabel, FormField, PriceRow, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <div class="flex items-start gap-2.5">
      <shared-form-field class="min-w-0 flex-1" [errorMap]="{ refused: promoErrorMessage() }">
        <label sharedLabel>Promo Code</label>
        <!-- Not disabled meanwhile: the keyboard would be lost. -->
        <input
          sharedInput
          placeholder="Enter Code"
          maxlength="100"
          autocomplete="off"
          autocapitalize="characters"
          autocorrect="off"
          spellcheck="false"
          enterkeyhint="go"
          [formControl]="code"
          [readOnly]="fetchingPromo()"
          (focus)="inputFocused.emit()"
          (input)="inputFocused.emit()"
          (keydown.enter)="$event.preventDefault(); apply()"
        />
      </shared-form-field>
      <button
        sharedButtonsSecondary
        class="mt-1.5 min-w-24"
        type="button"
        size="md"
        aria-label="Apply promo code"
        [disabled]="fetchingPromo()"
        [sharedButtonsLoading]="fetchingPromo()"
        (click)="apply()"
      >
        Apply
      </button>
    </div>
    <div role="status">
      @if (hasPromoDiscount() && userAppliedPromoCode()) {
        <app-price-row class="mt-3 border-t border-line pt-2!">
          Promo {{ userAppliedPromoCode() }} applied
          <b class="font-semibold text-success" amount>-{{ discount() | currency }}</b>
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
  /** A code is being tried. */
  readonly fetchingPromo = input(false, { transform: booleanAttribute });
  readonly hasPromoDiscount = input(false, { transform: booleanAttribute });

  /** The traveller is at the field again, so the last refusal is no longer of interest. */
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
  protected readonly code = new FormControl('', {
    nonNullable: true,
    validators: () => (this.promoError() ? { refused: true } : null),
  });

  constructor() {
    this.promo.userAppliedPromoCode$.pipe(takeUntilDestroyed()).subscribe((code) => this.code.setValue(code));
    effect(() => {
      if (this.promoError()) this.code.markAsTouched();
      this.code.updateValueAndValidity();
    });
  }

  protected apply() {
    if (!this.fetchingPromo()) this.submitPromo.emit(this.code.value.trim());
  }
}
