/*
 * Draws an outlet as a ring with two slots and a dot, stroked in the colour given by fill.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** A power outlet at the seat. */
@Component({
  selector: 'shared-power-outlet-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="height()" [attr.height]="height()" [style.color]="fill()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <circle cx="12" cy="12" r="9" />
        <path d="M9 8.5v3M15 8.5v3M12 15.8h.01" stroke-width="2" />
      </g>
    </svg>
  `,
})
export class PowerOutletIcon {
  readonly fill = input('#201F1F');
  /**
   * Serves as the width too, so the icon stays square; 16 draws the 24-unit view box at two
   * thirds.
   */
  readonly height = input<IconLength>(16);
}
