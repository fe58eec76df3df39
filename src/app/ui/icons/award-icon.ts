/*
 * Draws an inline SVG in the text colour, sized by two inputs.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** A medal with its ribbon. */
@Component({
  selector: 'shared-award-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <circle cx="12" cy="9" r="6" />
        <path d="M8.5 14v7.5l3.5-2.5 3.5 2.5V14" />
      </g>
    </svg>
  `,
})
export class AwardIcon {
  /**
   * Goes into an SVG attribute, where a bare number means pixels. If width and height differ, the
   * drawing is centred and not stretched.
   */
  readonly width = input<IconLength>(24);
  readonly height = input<IconLength>(24);
}
