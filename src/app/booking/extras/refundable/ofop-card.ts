import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ExtraCard } from '../extra-card';

/** Offers to make the booking refundable. */
@Component({
  selector: 'shared-ofop-card',
  imports: [ExtraCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <app-extra-card
      label="Optional Fully Refundable Protection"
      heading="Make Your Trip Fully Refundable"
      picture="refund.svg"
      pictureAlt="refund coin"
      [price]="ofopPrice()"
      [priceNote]="journeyCount() > 1 ? 'round trip' : 'one way'"
      [chosen]="isOfopSelected()"
      addText="Make Fully Refundable"
      product="Fully Refundable Protection"
      (toggled)="ofopChanged.emit(!isOfopSelected())"
    >
      <p description>
        Cancel your booking up to 1 hour before the scheduled departure and get a full refund to your original form of payment, rather than
        a refund in Flight Credits.
      </p>
    </app-extra-card>
  `,
})
export class OfopCard {
  /** For all guests on all journeys. */
  readonly ofopPrice = input.required<number>();
  readonly journeyCount = input.required<number>();
  readonly isOfopSelected = input.required({ transform: booleanAttribute });

  /** Emits whether the traveller now wants it. */
  readonly ofopChanged = output<boolean>();
}
