/*
 * Draws the coins as bare lines in one colour, without a disc. The theme goes through themeColors,
 * and just the line colour of that palette is used.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { IconLength } from './icon-length';
import { themeColors } from './theme-colors';

/** The coins of the Tavro points. */
@Component({
  selector: 'shared-tavro-points-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()">
      <g fill="none" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round" [attr.stroke]="color()">
        <circle cx="9" cy="14" r="6" />
        <path d="m6.8 14.2 1.6 1.6 2.9-3.3M12 5.3a6 6 0 1 1 5.5 10.2M15.5 8l1.3 1.3 2-2.2" />
      </g>
    </svg>
  `,
})
export class TavroPointsIcon {
  /**
   * Scales the 24-unit drawing with its strokes: at 48, the 1.5 line is 3 px wide.
   */
  readonly width = input<IconLength>(24);
  readonly height = input<IconLength>(24);
  readonly theme = input('gray');

  /**
   * "green" gives #0D9488.
   */
  protected readonly color = computed(() => themeColors(this.theme()).secondaryFill);
}
