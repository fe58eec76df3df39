import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Tells the traveller that a search has found no hotels. The wording is agreed, including "seach". */
@Component({
  selector: 'shared-hotel-none-available',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card flex flex-col items-center py-8! text-center', role: 'status' },
  template: `
    <img class="size-24" src="/assets/icons/Hotel-none.svg" alt="" />
    <h2 class="mt-4 text-lg">No Hotels Found</h2>
    <p class="mt-1">
      We couldn't find any hotels for your current search.<br />
      {{ showFilterText() ? 'Try adjusting your dates or guests above.' : 'Try adjusting your seach criteria.' }}
    </p>
  `,
})
export class HotelNoneAvailable {
  /** True when no filters can be changed, so that only other dates or fewer guests may help. */
  readonly showFilterText = input(false, { transform: booleanAttribute });
}
