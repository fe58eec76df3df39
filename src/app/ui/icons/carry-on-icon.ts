/*
 * Draws an inline SVG in a narrow frame, with size and colour taken from the inputs.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** A cabin suitcase on wheels. */
@Component({
  selector: 'shared-carry-on-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="5 1 14 22" [attr.width]="width()" [attr.height]="height()" [style.color]="color()">
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M10 7V3h4v4M8.5 7h7A1.5 1.5 0 0 1 17 8.5v10a1.5 1.5 0 0 1-1.5 1.5h-7A1.5 1.5 0 0 1 7 18.5v-10A1.5 1.5 0 0 1 8.5 7zM12 10v7M9 21.5h.01M15 21.5h.01"
      />
    </svg>
  `,
})
export class CarryOnIcon {
  /**
   * The viewBox is 14 by 22 units, a ratio of 0.636, and 9 by 14 is 0.643, so the defaults leave
   * almost no empty margin.
   */
  readonly width = input<IconLength>(9);
  readonly height = input<IconLength>(14);
  readonly color = input('#201F1F');
}
