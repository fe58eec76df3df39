import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Passenger } from '../../core/model/booking/booking';
import { nameOf } from '../../core/model/booking/guest-name';

/** The heading with the guest whose bags or seats follow. */
@Component({
  selector: 'app-guest-heading',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'mb-1 flex items-baseline justify-between gap-3' },
  template: `
    <h3 class="min-w-0 text-[0.9375rem] leading-[1.375rem]">{{ nameOf(passenger()) }}</h3>
    <span class="flex-none text-xs text-muted">Guest {{ index() + 1 }}</span>
  `,
})
export class GuestHeading {
  readonly passenger = input.required<Passenger>();
  readonly index = input.required<number>();

  protected readonly nameOf = nameOf;
}
