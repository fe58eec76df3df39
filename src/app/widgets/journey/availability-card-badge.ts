import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A fact about a journey on a grey badge, or what the guests have booked on a blue one. */
@Component({
  selector: 'shared-availability-card-badge',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'rounded-full px-2.5 py-0.5 text-xs font-semibold',
    '[class]': "isBooked() ? 'bg-tint text-navy' : 'bg-[#E6E6E6] text-ink'",
  },
  template: `{{ badgeText() }}`,
})
export class AvailabilityCardBadge {
  readonly badgeText = input.required<string>();
  readonly isBooked = input(false, { transform: booleanAttribute });
}
