import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { RoundUpPipe } from '../../../widgets/price/round-up';

/** Explains that the total includes taxes on lap infants. */
@Component({
  selector: 'shared-infant-fees-tooltip',
  imports: [RoundUpPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block w-44 text-xs text-ink md:w-64' },
  template: `
    @if (infantTaxesAmount()) {
      <p class="mb-2 sm:hidden">
        Your payment total has been updated to include &#36;{{ infantTaxesAmount() | roundUp }} of international infant taxes and fees.
      </p>
    }
    <p class="italic">Infant Taxes & Fees may include customs, immigration, agriculture, or tourism charges.</p>
  `,
})
export class InfantFeesTooltip {
  /** In dollars. */
  readonly infantTaxesAmount = input(0);
}
