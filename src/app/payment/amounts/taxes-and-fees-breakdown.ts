import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import type { ServiceCharge } from '../../core/model/booking/booking';
import { FEE_CODE_NAMES } from '../../core/model/booking/fee-codes';
import { toTitleCase } from '../../core/model/wording';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { PaymentService } from '../purchase/payment-service';
import { DUE_AT_DESK } from '../trip-total/add-on-category';
import { PriceRow } from '../trip-total/price-row';

const nameOf = ({ code, type }: ServiceCharge) => FEE_CODE_NAMES[code ?? ''] ?? type ?? code ?? '';
/** If the traveller replaces a car and pays less at the rental desk, the airline charges that much more for the new one. */
const nameOfCarFee = ({ code, amount }: ServiceCharge) => {
  if (code !== DUE_AT_DESK) return toTitleCase(code ?? '');
  return amount > 0 ? 'No Longer Due at the Rental Desk' : DUE_AT_DESK;
};

/** A full-screen breakdown of the taxes and fees. */
@Component({
  selector: 'app-taxes-and-fees-breakdown',
  imports: [CurrencyPipe, ModalLayout, PriceRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <h2 header-content class="mb-4 text-xl">Taxes and Carrier Fees</h2>
      <div body-content class="px-4 pb-8">
        <div class="card">
          @for (group of groups(); track group.heading) {
            @if (group.heading) {
              <h3 class="pt-4 text-sm leading-5">{{ group.heading }}</h3>
            }
            @for (charge of group.charges; track $index) {
              <app-price-row kind="line" [class.border-solid!]="$last">
                {{ charge.name }} <ng-container ngProjectAs="[amount]">{{ charge.amount | currency }}</ng-container>
              </app-price-row>
            }
          }
          <app-price-row class="pt-3!" kind="total">
            Total Amount
            <span class="text-2xl leading-7" amount>{{ payment.taxesAndFeesTotal() | currency }}</span>
          </app-price-row>
        </div>
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class TaxesAndFeesBreakdown {
  protected readonly payment = inject(PaymentService);

  protected readonly groups = computed(() => {
    const group = (heading: string, charges: readonly ServiceCharge[], name = nameOf) => ({
      heading,
      charges: charges.map((charge) => ({ name: name(charge), amount: charge.amount })),
    });
    return [
      group('', this.payment.regPaxTaxesAndFeesCharges()),
      group('Lap Infant Taxes and Fees', this.payment.infantTaxesAndFeesCharges()),
      group('Vehicle Rental Fees', this.payment.carTaxesAndFeesCharges(), nameOfCarFee),
    ].filter(({ charges }) => charges.length);
  });
}
