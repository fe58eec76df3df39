/*
 * Draws a fuel pump as an inline SVG outline, stroked in the text colour that the host sets to the
 * primary one.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from '../../../ui/icons/icon-length';

/** A pump at a filling station. */
@Component({
  selector: 'shared-gas-tank-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex text-primary' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()">
      <path
        fill="none"
        stroke="currentColor"
        stroke-linecap="round"
        stroke-linejoin="round"
        stroke-width="1.5"
        d="M4.5 20.5V5a1.8 1.8 0 0 1 1.8-1.8h6A1.8 1.8 0 0 1 14 5v15.5M3 20.5h12.5M7 6.5h4.5v4H7zM14 12.5h1.5a1.5 1.5 0 0 1 1.5 1.5v2.8a1.75 1.75 0 0 0 3.5 0V8.6L17.3 5.4M20.5 10.5h-1.8V7"
      />
    </svg>
  `,
})
export class GasTankIcon {
  /**
   * Independent of the height: if the two differ, the viewBox keeps the drawing's proportions and
   * centres it in the space.
   */
  readonly width = input<IconLength>(12);
  readonly height = input<IconLength>(12);
}
