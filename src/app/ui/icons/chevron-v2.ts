/*
 * Draws one chevron and rotates it with CSS, optionally animated, to show the other directions.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';
import { turnOf } from './turn';

/** A small chevron that shows whether a section is open, or marks a link that leads back. */
@Component({
  selector: 'shared-chevron-v2',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg
      viewBox="0 0 12 12"
      [attr.width]="width() || '100%'"
      [attr.height]="height() || '100%'"
      [style.color]="color()"
      [style.rotate.deg]="turn()"
      [style.transition]="transition() ? 'rotate 0.2s ease' : null"
    >
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="1.2"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="m3.2 4.800 2.800 2.800 2.800-2.800"
      />
    </svg>
  `,
})
export class ChevronV2 {
  /**
   * An empty or zero length becomes 100% in the template, so the chevron then fills the space it
   * is given.
   */
  readonly width = input<IconLength>('');
  readonly height = input<IconLength>('');
  readonly color = input('');
  readonly direction = input('right');
  readonly transition = input(false, { transform: booleanAttribute });

  /**
   * The path itself points down, so down is 0 and the angles run clockwise: 90 is left, 180 up and
   * 270 right. Redrawing the path in another direction would break all four.
   */
  protected readonly turn = turnOf(this.direction, { down: 0, left: 90, up: 180, right: 270 });
}
