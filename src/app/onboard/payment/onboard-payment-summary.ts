import { DecimalPipe } from '@angular/common';
import type { ElementRef } from '@angular/core';
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { readPoints } from '../../payment/purchase/amount-entry';
import { PaymentService } from '../../payment/purchase/payment-service';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { TextInput } from '../../ui/form-field/text-input';

/** Shows what is being bought, and lets the traveller pay a part with TavroPoints. The page passes in the charges and the total. */
@Component({
  selector: 'shared-payment-summary',
  imports: [DecimalPipe, FieldLabel, FormField, FormFieldHint, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <h2 class="mb-3 text-lg">Summary</h2>
    <ng-content select="[summary-cart-items]" />
    @if (payment.maxPoints() > 0) {
      <shared-form-field class="my-4">
        <label sharedLabel>Apply TavroPoints</label>
        <input
          #points
          sharedInput
          inputmode="numeric"
          autocomplete="off"
          enterkeyhint="done"
          placeholder="0"
          (input)="apply(points.value)"
          (blur)="showApplied()"
        />
        <span sharedFormFieldHint>{{ remainingPoints() | number: '' : 'en-US' }} available</span>
      </shared-form-field>
    }
    <ng-content select="[summary-total-section]" />
  `,
})
export class OnboardPaymentSummary {
  protected readonly payment = inject(PaymentService);
  private readonly points = viewChild<ElementRef<HTMLInputElement>>('points');
  protected readonly remainingPoints = computed(() => this.payment.pointBalance() - this.payment.appliedPoints());

  constructor() {
    // Shows what is actually applied, because a change of the amount may have taken back points.
    afterRenderEffect(() => {
      this.payment.appliedPoints();
      if (this.points()?.nativeElement !== document.activeElement) this.showApplied();
    });
  }

  protected apply(text: string) {
    const points = readPoints(text.replace('-', '')) ?? 0;
    this.payment.updatePointsAndTotal(points);
    // Corrects a number that is too high at once, so that the field always shows the points that pay.
    if (points > this.payment.maxPoints()) this.showApplied();
  }

  protected showApplied() {
    const field = this.points()?.nativeElement;
    if (field) field.value = this.payment.appliedPoints() ? String(this.payment.appliedPoints()) : '';
  }
}
