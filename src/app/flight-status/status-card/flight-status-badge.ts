/*
 * Shows the text, icon and colours it receives in `badgeInfo`, and decides for itself just whether
 * to appear.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import type { FlightStatusBadgeInfo } from './badge-info';
import { UNKNOWN_STATUS } from './badge-info';

/** Shows a flight's status in a small coloured box. Hidden if the status is unknown. */
@Component({
  selector: 'shared-flight-status-badge',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isShown()) {
      @let info = badgeInfo();
      <p
        class="inline-flex items-center gap-1 rounded-md border px-2 py-0.5 text-sm font-semibold"
        [class]="[info.textColor, info.borderColor, info.backgroundColor].join(' ')"
      >
        <ng-icon class="flex-none" size="16px" [svg]="info.icon" />{{ info.text }}
      </p>
    }
  `,
})
export class FlightStatusBadge {
  /**
   * The three colour fields are class names, which the template joins into one class list.
   */
  readonly badgeInfo = input.required<FlightStatusBadgeInfo>();

  /**
   * Compares the whole text, so an empty text or the exact wording for an unknown status removes
   * the box, while any other text shows it.
   */
  protected readonly isShown = computed(() => !['', UNKNOWN_STATUS].includes(this.badgeInfo().text));
}
