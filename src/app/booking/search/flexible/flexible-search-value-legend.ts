/*
 * Shows the meaning of the tag as a small legend with a tooltip. The host is one image to screen
 * readers, so its label carries the explanation that others get from the tooltip.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TooltipInfo } from '../../../ui/icons/tooltip-info';
import { TooltipV2 } from '../../../ui/tooltip/tooltip-v2';
import { ValueTagIcon } from './value-tag-icon';

/** Explains the tag on the cheapest days. Screen readers read the explanation itself. */
@Component({
  selector: 'shared-flexible-search-value-legend',
  imports: [TooltipInfo, TooltipV2, ValueTagIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex text-sm', role: 'img', '[attr.aria-label]': 'explanation' },
  template: `
    <ng-template #box>
      <span class="block w-[150px] text-sm">{{ explanation }}</span>
    </ng-template>
    <span class="flex min-h-11 cursor-pointer items-center gap-1" [sharedTooltipV2]="box" [initFocusState]="false">
      <shared-value-tag-icon /> =&nbsp;Best&nbsp;Value <shared-tooltip-info color="#030712" [width]="16" [height]="16" />
    </span>
  `,
})
export class FlexibleSearchValueLegend {
  /**
   * One text serves both the tooltip and the label, so the two can't drift apart.
   */
  protected readonly explanation = 'Best Value highlights the dates with the lowest prices for the month.';
}
