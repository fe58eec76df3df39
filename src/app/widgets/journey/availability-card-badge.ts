import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A fact about a journey on a grey badge. */
@Component({
  selector: 'shared-availability-card-badge',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'rounded-full bg-[#E6E6E6] px-2.5 py-0.5 text-xs font-semibold text-ink' },
  template: `{{ badgeText() }}`,
})
export class AvailabilityCardBadge {
  readonly badgeText = input.required<string>();
}
