import { TitleCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import { InfoButton } from './info-button';
import { PointsPipe } from './points-pipe';
import { PriceRow } from './price-row';
import type { TripTotalPointsEarned } from './trip-total-data';

/** How many points the purchase earns, and what earns them. */
@Component({
  selector: 'app-points-earned-note',
  imports: [InfoButton, PointsPipe, PriceRow, TitleCasePipe, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-1 text-sm leading-5 text-muted' },
  template: `
    You will earn {{ earned().totalPoints | points }} TavroPoints
    <button appInfoButton aria-label="How the points are earned" position="top" [sharedTooltipV2]="breakdown"></button>
    <ng-template #breakdown>
      @for (line of earned().breakdown; track $index) {
        <app-price-row>
          {{ line.label | titlecase }} <ng-container ngProjectAs="[amount]">{{ line.points | points }}</ng-container>
        </app-price-row>
      }
    </ng-template>
  `,
})
export class PointsEarnedNote {
  readonly earned = input.required<TripTotalPointsEarned>();
}
