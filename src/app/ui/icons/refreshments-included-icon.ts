/*
 * Draws a stemmed glass and a fork as one stroked path, in a square whose side and colour come
 * from the two inputs.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** Snacks and drinks included. */
@Component({
  selector: 'shared-refreshments-included-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="height()" [attr.height]="height()" [style.color]="fill()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <path d="M5.5 3h7l-.4 5a3.1 3.1 0 0 1-6.2 0zM9 11.2V20M6.5 20h5M16 3v4.5a2.2 2.2 0 0 0 4.5 0V3M18.2 3v17" />
      </g>
    </svg>
  `,
})
export class RefreshmentsIncludedIcon {
  readonly fill = input('#201F1F');
  /**
   * Goes into the width as well as the height; there is no separate input for a wider icon.
   */
  readonly height = input<IconLength>(16);
}
