/*
 * Draws a cabinet with three drawers and two feet, stroked in the colour given by fill.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** Storage in the seat. */
@Component({
  selector: 'shared-seat-storage-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="height()" [attr.height]="height()" [style.color]="fill()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <path d="M5 4h14v15.5H5zM5 9.2h14M5 14.4h14M11 6.6h2M11 11.8h2M11 17h2M7 19.5V21M17 19.5V21" />
      </g>
    </svg>
  `,
})
export class SeatStorageIcon {
  readonly fill = input('#201F1F');
  /**
   * Also sets the width. At the default, a stroke of 1.5 units comes out 1 pixel wide.
   */
  readonly height = input<IconLength>(16);
}
