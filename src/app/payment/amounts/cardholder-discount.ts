import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Tooltip } from '../../ui/tooltip/tooltip';
import { InfoButton } from '../trip-total/info-button';
import { PointsPipe } from '../trip-total/points-pipe';
import { PriceRow } from '../trip-total/price-row';

export const CARDMEMBER_TOOLTIP =
  "You're getting 10% off eligible Base and Bundle Fares on your TavroPoints booking as a Tavro Easy® Visa® cardmember.";

/** How many points a holder of the airline's credit card saves. */
@Component({
  selector: 'shared-cardholder-discount',
  imports: [InfoButton, PointsPipe, PriceRow, Tooltip],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (discountAmount() > 0) {
      <app-price-row>
        <img class="mr-1 h-4 w-auto" src="/assets/images/barclays_card.svg" alt="Tavro credit card" width="26" height="16" />
        Cardmember Discount 10% off
        <button
          appInfoButton
          class="sm:hidden"
          aria-label="About the cardmember discount"
          position="bottom"
          [sharedTooltip]="tooltip"
        ></button>
        <button
          appInfoButton
          class="max-sm:hidden"
          aria-label="About the cardmember discount"
          position="right"
          [sharedTooltip]="tooltip"
        ></button>
        <ng-container ngProjectAs="[amount]">-{{ discountAmount() | points }}</ng-container>
      </app-price-row>
    }
  `,
})
export class CardholderDiscount {
  readonly discountAmount = input(0);

  protected readonly tooltip = CARDMEMBER_TOOLTIP;
}
