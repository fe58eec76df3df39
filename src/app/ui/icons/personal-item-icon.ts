/*
 * Draws a stroked bag with its size and colour taken from inputs. The size goes into the svg's own
 * attributes, where a bare 18 means 18 pixels.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** A bag that fits under the seat. */
@Component({
  selector: 'shared-personal-item-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [style.color]="fill()">
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M8.5 7V5.5A1.5 1.5 0 0 1 10 4h4a1.5 1.5 0 0 1 1.5 1.5V7M5 7h14a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2zM3 11.5h18M12 10.5v2.5"
      />
    </svg>
  `,
})
export class PersonalItemIcon {
  readonly width = input<IconLength>(18);
  readonly height = input<IconLength>(18);
  /**
   * This sets the text colour, which the lines pick up as their stroke; the inside of the bag
   * stays empty.
   */
  readonly fill = input('var(--color-primary)');
}
