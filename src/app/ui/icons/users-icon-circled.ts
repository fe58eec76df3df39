/*
 * Draws two outlined figures over a tinted disc. The theme input is turned into a palette by
 * themeColors, whose three colours go to the disc, its edge and the figures.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { IconLength } from './icon-length';
import { themeColors } from './theme-colors';

/** Two people in a disc. */
@Component({
  selector: 'shared-users-icon-circled',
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
          d="M9 12a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7zM2.5 19.5c.3-3.5 3-5.5 6.5-5.5s6.2 2 6.5 5.5zM16 11.5a2.8 2.8 0 1 0 0-5.6M17.5 14c2.3.5 3.8 2.2 4 4.5h-3"
        />
      </g>
    </svg>
  `,
})
export class UsersIconCircled {
  /**
   * Scales the 36-unit box. The figures are drawn in 24 units and shifted by (36 - 24) / 2 = 6 to
   * sit in the middle.
   */
  readonly width = input<IconLength>(36);
  readonly height = input<IconLength>(36);
  readonly theme = input('gray');

  /**
   * Recomputed when the theme changes; an unknown theme falls back to gray.
   */
  protected readonly colors = computed(() => themeColors(this.theme()));
}
