/*
 * Draws a filled plane in the surrounding text colour and turns it to one of four directions.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { turnOf } from './turn';

/** An aircraft seen from above, its nose in the given direction. */
@Component({
  selector: 'shared-plane',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%" fill="currentColor" [style.rotate.deg]="turn()">
      <path
        d="M21.5 12c0 .8-1.2 1.4-2.7 1.4h-4.3L10 21H8l2.3-7.6H6L4.2 16H2.7l1-4-1-4h1.5L6 10.6h4.3L8 3h2l4.5 7.6h4.3c1.5 0 2.7.6 2.7 1.4z"
      />
    </svg>
  `,
})
export class PlaneComponent {
  readonly direction = input('right');

  /**
   * The path has its nose to the right, so right is 0; angles run clockwise, which makes up 270.
   */
  protected readonly turn = turnOf(this.direction, { right: 0, down: 90, left: 180, up: 270 });
}
