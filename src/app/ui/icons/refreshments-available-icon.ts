/*
 * Draws a stemmed glass beside a dollar sign, which tells it apart from RefreshmentsIncludedIcon,
 * where a fork takes that place.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** Snacks and drinks to buy. */
@Component({
  selector: 'shared-refreshments-available-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="height()" [attr.height]="height()" [style.color]="fill()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <path d="M5.5 3h7l-.4 5a3.1 3.1 0 0 1-6.2 0zM9 11.2V20M6.5 20h5" />
        <path d="M18 11v9M20 13.3c-.4-.6-1.1-.9-2-.9-1.2 0-2 .6-2 1.5 0 2.2 4.1 1.1 4.1 3.4 0 .9-.9 1.5-2.1 1.5-1 0-1.8-.4-2.2-1.1" />
      </g>
    </svg>
  `,
})
export class RefreshmentsAvailableIcon {
  /**
   * Becomes the CSS colour of the svg; the shapes themselves have no fill and are only stroked
   * with it.
   */
  readonly fill = input('#201F1F');
  /**
   * Sets both sides, so the icon is always square.
   */
  readonly height = input<IconLength>(16);
}
