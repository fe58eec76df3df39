/*
 * Draws one seat as a stroked path with its size and colour taken from inputs; the host's contents
 * class leaves the layout to the parent.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** A seat of the seat map. */
@Component({
  selector: 'shared-seat-map-seat-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [style.color]="fill()">
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M6.6 4a1.6 1.6 0 0 1 1.9 1.2l1.7 7.3h5.3a2 2 0 0 1 2 2v.5a1.5 1.5 0 0 1-1.5 1.5H9a2 2 0 0 1-2-1.5L5.3 5.9A1.6 1.6 0 0 1 6.6 4zM9.5 16.5 9 20M15.5 16.5 16 20M7.5 20h10"
      />
    </svg>
  `,
})
export class SeatMapSeatIcon {
  readonly width = input<IconLength>(16);
  /**
   * The view box is square, so at 16 by 19 the seat is scaled to 16 and centred, with 1.5 pixels
   * spare above and below.
   */
  readonly height = input<IconLength>(19);
  readonly fill = input('#000000');
}
