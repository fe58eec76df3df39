import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from '../../../ui/icons/icon-length';

/** A car from the front. */
@Component({
  selector: 'shared-ui-car-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 32 31" [attr.width]="width()" [attr.height]="height()" [style.color]="color()">
      <g fill="none" stroke="currentColor" stroke-linecap="round" stroke-linejoin="round" stroke-width="1.6">
        <path
          d="m6 12.5 2.6-6.3A2.8 2.8 0 0 1 11.2 4.5h9.6a2.8 2.8 0 0 1 2.6 1.7L26 12.5M4 23v-7a3.5 3.5 0 0 1 3.5-3.5h17A3.5 3.5 0 0 1 28 16v7zM2.5 10.5H5M27 10.5h2.5"
        />
        <path d="M5.5 23v2.5a1 1 0 0 0 1 1H9a1 1 0 0 0 1-1V23M22 23v2.5a1 1 0 0 0 1 1h2.5a1 1 0 0 0 1-1V23M13 19.5h6" />
      </g>
      <g fill="currentColor">
        <circle cx="8.5" cy="17.5" r="1.5" />
        <circle cx="23.5" cy="17.5" r="1.5" />
      </g>
    </svg>
  `,
})
export class UiCarIcon {
  readonly width = input<IconLength>(48);
  readonly height = input<IconLength>(48);
  readonly color = input('#201F1F');
}
