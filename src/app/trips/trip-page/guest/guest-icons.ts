/*
 * Draws three outline icons as inline SVG. Their strokes use the current text colour, so they
 * follow the place where they are used, and only the bag can be given another size.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from '../../../ui/icons/icon-length';

/** A checked bag in outline. */
@Component({
  selector: 'ui-checked-bag-outline',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg
      viewBox="0 0 18 30"
      fill="none"
      stroke="currentColor"
      stroke-width="1.7"
      stroke-linecap="round"
      stroke-linejoin="round"
      [attr.width]="height()"
      [attr.height]="height()"
    >
      <path
        d="M6 8V2h6v6M3.5 8h11A2.5 2.5 0 0 1 17 10.5v14a2.5 2.5 0 0 1-2.5 2.5h-11A2.5 2.5 0 0 1 1 24.5v-14A2.5 2.5 0 0 1 3.5 8zM6.5 12.5v10M11.5 12.5v10M4.5 27v2M13.5 27v2"
      />
    </svg>
  `,
})
export class CheckedBagOutline {
  /**
   * Sets both the width and the height of the square the icon fills. The drawing itself is 18 by
   * 30 and keeps its proportions, centred in that square: at 16 the bag is 16 high and 9.6 wide,
   * with empty space on both sides. Text next to it is therefore spaced from the square, not from
   * the bag.
   */
  readonly height = input<IconLength>(16);
}

/** A medical cross in outline. */
@Component({
  selector: 'app-health-cross-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="24" height="24" fill="none" stroke="currentColor" stroke-width="1.5" stroke-linejoin="round">
      <path d="M9.5 4h5v5.5H20v5h-5.5V20h-5v-5.5H4v-5h5.5z" />
    </svg>
  `,
})
export class HealthCrossIcon {}

/** A parent with a small child. */
@Component({
  selector: 'app-parent-with-child-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="24" height="24" fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round">
      <path
        stroke-linejoin="round"
        d="M9 10.5a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7zM2.5 20.5c0-4.200 2.600-7 6.5-7 1.300 0 2.400.3 3.400.9M16.5 16.5a2.200 2.200 0 1 0 0-4.400 2.200 2.200 0 0 0 0 4.400zM12.5 20.5c.5-1.600 2-2.400 4-2.400s3.5.8 4 2.400"
      />
    </svg>
  `,
})
export class ParentWithChildIcon {}
