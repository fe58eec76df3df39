import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Tooltip } from '../../ui/tooltip/tooltip';
import { InfoButton } from './info-button';
import { PointsPipe } from './points-pipe';
import { PriceRow } from './price-row';

/** How many points a holder of the airline's credit card saves. */
@Component({
  selector: 'app-cardmember-row',
  imports: [InfoButton, PointsPipe, PriceRow, Tooltip],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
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
      <ng-container ngProjectAs="[amount]">-{{ points() | points }}{{ unit() }}</ng-container>
    </app-price-row>
  `,
})
export class CardmemberRow {
  readonly points = input.required<number>();
  /** The text after the number, such as " Pts". */
  readonly unit = input('');

  protected readonly tooltip =
    "You're getting 10% off eligible Base and Bundle Fares on your TavroPoints booking as a Tavro Easy® Visa® cardmember.";
}
