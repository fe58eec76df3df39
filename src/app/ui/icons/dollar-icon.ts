/*
 * Draws a dollar sign as an inline SVG from strokes alone, with size and colour taken from the
 * inputs.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

@Component({
  selector: 'shared-dollar-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [style.color]="color()">
      <path
        fill="none"
        stroke="currentColor"
        stroke-linecap="round"
        stroke-linejoin="round"
        stroke-width="2"
        d="M12 4v16M15.5 8c-.6-1-1.9-1.6-3.5-1.6-2 0-3.5 1-3.5 2.6 0 3.8 7.2 2 7.2 6 0 1.6-1.6 2.7-3.7 2.7-1.8 0-3.2-.7-3.9-1.9"
      />
    </svg>
  `,
})
export class DollarIcon {
  readonly width = input<IconLength>(32);
  readonly height = input<IconLength>(32);
  /**
   * Applied as the CSS colour, which the stroke picks up through currentColor. Any CSS colour
   * works, but fare names aren't looked up here.
   */
  readonly color = input('#6B6B6B');
}
