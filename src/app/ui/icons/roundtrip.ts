/*
 * Draws a dotted ring with two copies of the plane from PlaneComponent on it, flying clockwise.
 * Each copy is shrunk to .37, which puts its middle at 12 × .37 = 4.44; moving it by 1.6 or 13.6
 * brings that to about 6 or 18. The turns of -45 and 135 degrees use those same points as centres,
 * so all three numbers have to change together.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** Two planes on a round trip. */
@Component({
  selector: 'shared-roundtrip',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width() || '100%'" [attr.height]="height() || '100%'" [style.color]="color()">
      <circle
        fill="none"
        stroke="currentColor"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        cx="12"
        cy="12"
        r="8.5"
        stroke-dasharray=".1 3.3"
      />
      <g fill="currentColor">
        <path
          transform="rotate(-45 6 6) translate(1.6 1.6) scale(.37)"
          d="M21.5 12c0 .8-1.2 1.4-2.7 1.4h-4.3L10 21H8l2.3-7.6H6L4.2 16H2.7l1-4-1-4h1.5L6 10.6h4.3L8 3h2l4.5 7.6h4.3c1.5 0 2.7.6 2.7 1.4z"
        />
        <path
          transform="rotate(135 18 18) translate(13.6 13.6) scale(.37)"
          d="M21.5 12c0 .8-1.2 1.4-2.7 1.4h-4.3L10 21H8l2.3-7.6H6L4.2 16H2.7l1-4-1-4h1.5L6 10.6h4.3L8 3h2l4.5 7.6h4.3c1.5 0 2.7.6 2.7 1.4z"
        />
      </g>
    </svg>
  `,
})
export class Roundtrip {
  /**
   * Empty means 100%, so the icon fills its host.
   */
  readonly width = input<IconLength>('');
  readonly height = input<IconLength>('');
  /**
   * Empty sets no colour, so the surrounding one applies.
   */
  readonly color = input('');
}
