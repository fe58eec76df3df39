/*
 * Draws an inline SVG whose size and colour each come from a single input.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** USB charging at the seat. */
@Component({
  selector: 'shared-battery-charge-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="height()" [attr.height]="height()" [style.color]="fill()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <path
          d="M4 7.5h13.5A1.5 1.5 0 0 1 19 9v6a1.5 1.5 0 0 1-1.5 1.5H4A1.5 1.5 0 0 1 2.5 15V9A1.5 1.5 0 0 1 4 7.5zM21.5 10.5v3M11.5 9 8.5 12.5h4L9.5 15.5"
        />
      </g>
    </svg>
  `,
})
export class BatteryChargeIcon {
  /**
   * Sets the CSS colour that the strokes take through currentColor; the shapes themselves stay
   * unfilled.
   */
  readonly fill = input('#201F1F');
  /**
   * Used for the width too, so the icon is square: 16 gives 16 by 16.
   */
  readonly height = input<IconLength>(16);
}
