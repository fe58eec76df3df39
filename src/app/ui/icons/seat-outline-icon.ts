/*
 * Draws the same seat path as SeatMapSeatIcon, but with a thinner stroke of 1.2 and in a square
 * box.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** A seat in outline. */
@Component({
  selector: 'shared-seat-outline-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="height()" [attr.height]="height()" [style.color]="fill()">
      <path
        fill="none"
        stroke="currentColor"
        stroke-linecap="round"
        stroke-linejoin="round"
        stroke-width="1.2"
        d="M6.6 4a1.6 1.6 0 0 1 1.9 1.2l1.7 7.3h5.3a2 2 0 0 1 2 2v.5a1.5 1.5 0 0 1-1.5 1.5H9a2 2 0 0 1-2-1.5L5.3 5.9A1.6 1.6 0 0 1 6.6 4zM9.5 16.5 9 20M15.5 16.5 16 20M7.5 20h10"
      />
    </svg>
  `,
})
export class SeatOutlineIcon {
  readonly fill = input('#201F1F');
  /**
   * Used for both sides of the svg, so changing it scales the whole seat, stroke included: at 16
   * the line is .8 pixels wide.
   */
  readonly height = input<IconLength>(16);
}
