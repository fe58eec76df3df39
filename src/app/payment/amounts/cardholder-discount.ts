import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CardmemberRow } from '../trip-total/cardmember-row';

/** How much a holder of the airline's credit card saves, if anything. */
@Component({
  selector: 'shared-cardholder-discount',
  imports: [CardmemberRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (discountAmount() > 0) {
      <app-cardmember-row [points]="discountAmount()" />
    }
  `,
})
export class CardholderDiscount {
  /** In points. */
  readonly discountAmount = input(0);
}
