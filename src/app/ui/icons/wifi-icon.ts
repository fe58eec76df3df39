/*
 * Draws two arcs as strokes and a dot as a filled circle, all in one colour and scaled by the two
 * length inputs.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** A wireless signal. */
@Component({
  selector: 'shared-wifi-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [style.color]="color()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <path d="M3.5 9.5a12.5 12.5 0 0 1 17 0M7.3 13.8a7 7 0 0 1 9.4 0" />
      </g>
      <circle cx="12" cy="18" r="1.6" fill="currentColor" />
    </svg>
  `,
})
export class WifiIcon {
  readonly width = input<IconLength>(32);
  readonly height = input<IconLength>(32);
  /**
   * Set as the CSS color, because the arcs use it as stroke and the dot as fill.
   */
  readonly color = input('#201F1F');
}
