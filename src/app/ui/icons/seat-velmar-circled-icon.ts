/*
 * Draws a seat with a ticked badge on a disc, in three colours that themeColors derives from the
 * theme name. The disc has a radius of 17.5 and a stroke of 1, so it just touches the edges of the
 * 36-unit box. The seat is drawn for 24 units, and moving it by (36 - 24) / 2 = 6 centres it.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { IconLength } from './icon-length';
import { themeColors } from './theme-colors';

/** The premium seat in a disc. */
@Component({
  selector: 'shared-seat-velmar-circled-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    <svg viewBox="0 0 36 36" [attr.width]="width()" [attr.height]="height()">
      <circle cx="18" cy="18" r="17.5" [attr.fill]="colors().fill" [attr.stroke]="colors().stroke" />
      <g
        transform="translate(6 6)"
        fill="none"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        [attr.stroke]="colors().secondaryFill"
      >
        <path
          d="M6.6 4a1.6 1.6 0 0 1 1.9 1.2l1.7 7.3h5.3a2 2 0 0 1 2 2v.5a1.5 1.5 0 0 1-1.5 1.5H9a2 2 0 0 1-2-1.5L5.3 5.9A1.6 1.6 0 0 1 6.6 4zM9.5 16.5 9 20M15.5 16.5 16 20M7.5 20h10"
        />
        <circle cx="17.5" cy="6.5" r="3.5" />
        <path d="m16 6.6 1.1 1.1 2-2.2" />
      </g>
    </svg>
  `,
})
export class SeatVelmarCircledIcon {
  readonly width = input<IconLength>(36);
  readonly height = input<IconLength>(36);
  readonly theme = input('gray');

  /**
   * Computed once per theme, although the template reads it three times.
   */
  protected readonly colors = computed(() => themeColors(this.theme()));
}
