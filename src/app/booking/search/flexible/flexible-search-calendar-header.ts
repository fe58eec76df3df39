/*
 * Heads a fare calendar with "Depart" or "Return" and an icon, next to a legend that is hidden on
 * large screens. One icon serves both directions, mirrored horizontally for the return.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { OutboundIcon } from '../../../ui/icons/outbound-icon';
import { FlexibleSearchValueLegend } from './flexible-search-value-legend';

/** Shows which direction a fare calendar is for. */
@Component({
  selector: 'shared-feature-calendar-flexible-search-calendar-header',
  imports: [FlexibleSearchValueLegend, OutboundIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex min-h-11 flex-wrap items-center justify-between gap-x-4' },
  template: `
    <h2 class="flex items-center gap-2 text-lg">
      <shared-outbound-icon class="size-6" [class.-scale-x-100]="!isDepart()" />
      {{ isDepart() ? 'Depart' : 'Return' }}
    </h2>
    <shared-flexible-search-value-legend class="lg:hidden" />
  `,
})
export class FlexibleSearchCalendarHeader {
  /**
   * Without this input the header is for the return. The bare attribute counts as true.
   */
  readonly isDepart = input(false, { transform: booleanAttribute });
}
