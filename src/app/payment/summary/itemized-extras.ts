import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { AncillaryDifferences } from '../../core/model/booking/ancillary-differences';

const headingOf = ({ length }: readonly unknown[], change: string) => `${length} Extra${length === 1 ? '' : 's'} ${change}`;

/** The extras that were removed from the trip, and those that were added. */
@Component({
  selector: 'shared-ui-itemized-extras',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    @for (group of groups(); track group.heading) {
      <h3 class="text-[0.9375rem] leading-[1.375rem]" [class.mt-4]="!$first">{{ group.heading }}</h3>
      <ul class="mt-1 grid gap-2 text-sm leading-5">
        @for (extra of group.extras; track $index) {
          <li>
            {{ extra.title }}
            <ul class="list-disc pl-5 text-muted empty:hidden">
              @for (detail of extra.details; track $index) {
                <li>{{ detail }}</li>
              }
            </ul>
          </li>
        }
      </ul>
    }
  `,
})
export class ItemizedExtras {
  readonly extrasChangesDetails = input.required<AncillaryDifferences>();

  protected readonly groups = computed(() => {
    const { removedAncillaryDetails: removed, addedAncillaryDetails: added } = this.extrasChangesDetails();
    return [
      { heading: headingOf(removed, 'Removed'), extras: removed },
      { heading: headingOf(added, 'Added'), extras: added },
    ].filter(({ extras }) => extras.length);
  });
}
