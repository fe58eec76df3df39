import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** An exit of the plane. */
@Component({
  selector: 'shared-seat-map-exit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-1.5 text-xs font-semibold text-muted', '[class]': 'direction()' },
  template: `
    @if (showText()) {
      <span>Exit</span>
    }
    <svg viewBox="0 0 11 13" width="11" height="13" aria-hidden="true">
      <path fill="#6b7280" d="M1 1.2v10.600a.6.6 0 0 0 .9.5l8.300-5.300a.6.6 0 0 0 0-1L1.900.7a.6.6 0 0 0-.9.5z" />
    </svg>
  `,
  styles: `
    :host(.left) {
      flex-direction: row-reverse;

      svg {
        rotate: 180deg;
      }
    }
  `,
})
export class SeatMapExit {
  readonly showText = input(true, { transform: booleanAttribute });
  readonly direction = input<'left' | 'right'>('right');
}
