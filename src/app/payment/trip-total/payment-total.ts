import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { DontPayAgain } from '../submission/dont-pay-again';
import { PromoCode } from './promo-code';
import { TotalBreakdownDrawer } from './total-breakdown-drawer';
import type { TripTotalData } from './trip-total-data';
import { TripTotalV2 } from './trip-total-v2';

/** Shows the amount due in the form that fits the screen: a drawer with the pay button, or a card below the promo code field. */
@Component({
  selector: 'shared-payment-total',
  imports: [DontPayAgain, PromoCode, TotalBreakdownDrawer, TripTotalV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isDrawer()) {
      <shared-total-breakdown-drawer
        [data]="data()"
        [guests]="guests()"
        [submitButtonText]="submitButtonText()"
        [isBusy]="isBusy()"
        [isOff]="isOff()"
        [hasOwnButton]="hasOwnButton()"
        [takesCode]="takesCode()"
        (continueClicked)="continueClicked.emit()"
        (promoCodeClicked)="promoCodeClicked.emit()"
      >
        <ng-content select="[payButton]" ngProjectAs="[payButton]" />
      </shared-total-breakdown-drawer>
    } @else {
      @if (showPromoForm()) {
        <shared-promo-code
          class="card mb-3"
          [appliedPromoCode]="appliedPromoCode() ?? null"
          [errorMessage]="promoErrorMessage() ?? null"
          [loading]="promoLoading()"
          (applyCode)="applyPromo.emit($event)"
          (removePromo)="removePromo.emit()"
        />
      }
      <shared-trip-total-v2 [data]="data()" [showContinueButton]="showContinueButton()" (continueClicked)="continueClicked.emit()">
        <ng-content select="[tripTotalFlexPay]" ngProjectAs="[tripTotalFlexPay]" />
      </shared-trip-total-v2>
      <app-dont-pay-again />
    }
  `,
})
export class PaymentTotal {
  readonly data = input.required<TripTotalData>();
  readonly isCompact = input(false, { transform: booleanAttribute });

  // For the drawer
  readonly guests = input('');
  readonly submitButtonText = input('Continue');
  // Explained in `TotalBreakdownDrawer`.
  readonly isBusy = input(false);
  readonly isOff = input(false);
  readonly hasOwnButton = input(false);
  readonly takesCode = input(true);

  // For the card
  readonly showContinueButton = input(false, { transform: booleanAttribute });
  readonly showPromoForm = input(false, { transform: booleanAttribute });
  readonly appliedPromoCode = input<string | null>();
  readonly promoErrorMessage = input<string | null>();
  readonly promoLoading = input(false);

  readonly continueClicked = output();
  readonly promoCodeClicked = output();
  readonly applyPromo = output<string>();
  readonly removePromo = output();

  private readonly hasDrawer = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.PaymentRedesignDrawer);
  protected readonly isDrawer = computed(() => this.isCompact() && this.hasDrawer());
}
