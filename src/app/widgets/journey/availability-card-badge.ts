import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** One fact about a journey in a grey pill. */
@Component({
  selector: 'shared-availability-card-badge',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'rounded-full bg-[#E6E6E6] px-2.5 py-0.5 text-xs font-semibold text-ink' },
  template: `{{ badgeText() }}`,
})
export class AvailabilityCardBadge {
  readonly badgeText = input.required<string>();
}
