/*
 * Draws the seats as lines in a square box, with one input for the colour and one for the size.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** Two seats side by side. */
@Component({
  selector: 'shared-two-by-two-config-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="height()" [attr.height]="height()" [style.color]="fill()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <path d="M4.5 4.5 6 13h4.5v3H5.3L3 5.5zM13 4.5l1.5 8.5H19v3h-5.2L11.5 5.5zM10.5 16v4M7.5 20h8" />
      </g>
    </svg>
  `,
})
export class TwoByTwoConfigIcon {
  /**
   * Colours the strokes through currentColor; the shapes themselves stay unfilled.
   */
  readonly fill = input('#201F1F');
  /**
   * Sets the width too, so the icon is square.
   */
  readonly height = input<IconLength>(16);
}
