import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import type { StatusLook } from './status-look';

/** A status as a text and an icon, with the classes of its colours. */
export interface FlightStatusBadgeInfo extends StatusLook {
  text: string;
}

export const UNKNOWN_STATUS = 'Unknown';

/** Shows a flight's status in a small coloured pill. Hidden if the status is unknown. */
@Component({
  selector: 'shared-flight-status-badge',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isShown()) {
      @let info = badgeInfo();
      <p
        class="inline-flex min-h-6.5 items-center gap-1.25 rounded-full border py-0.5 ps-1.75 pe-2.5 text-[0.8125rem] leading-4.5 font-semibold"
        [class]="[info.textColor, info.borderColor, info.backgroundColor].join(' ')"
      >
        <ng-icon class="flex-none" size="16px" [svg]="info.icon" />{{ info.text }}
      </p>
    }
  `,
})
export class FlightStatusBadge {
  readonly badgeInfo = input.required<FlightStatusBadgeInfo>();

  protected readonly isShown = computed(() => !['', UNKNOWN_STATUS].includes(this.badgeInfo().text));
}
