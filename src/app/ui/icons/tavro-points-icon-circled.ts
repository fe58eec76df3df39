/*
 * Draws line art over a tinted disc, both coloured from one palette. The theme input selects the
 * palette through themeColors, and a new theme recolours disc, edge and lines together.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { IconLength } from './icon-length';
import { themeColors } from './theme-colors';

/** The coins of the Tavro points in a disc. */
@Component({
  selector: 'shared-tavro-points-icon-circled',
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
        <circle cx="9" cy="14" r="6" />
        <path d="m6.8 14.2 1.6 1.6 2.9-3.3M12 5.3a6 6 0 1 1 5.5 10.2M15.5 8l1.3 1.3 2-2.2" />
      </g>
    </svg>
  `,
})
export class TavroPointsIconCircled {
  /**
   * Scales the 36-unit drawing. The radius of 17.5 plus half of the 1-unit edge makes 18, so the
   * disc just touches the border.
   */
  readonly width = input<IconLength>(36);
  readonly height = input<IconLength>(36);
  readonly theme = input('gray');

  /**
   * A theme without a palette, such as "blue", gets the gray one.
   */
  protected readonly colors = computed(() => themeColors(this.theme()));
}
