/*
 * Draws a bed as a single stroked path that fills the host and takes the surrounding text colour.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

/**
 * The view box starts at y 2 and is 20 high, which trims empty space above and below the bed.
 */
@Component({
  selector: 'shared-hotel-bed-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 2 24 20" width="100%" height="100%">
      <path
        fill="none"
        stroke="currentColor"
        stroke-width="1.5"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M4 12V6.5A1.5 1.5 0 0 1 5.5 5h13A1.5 1.5 0 0 1 20 6.5V12M2.5 17.5v-4A1.5 1.5 0 0 1 4 12h16a1.5 1.5 0 0 1 1.5 1.5v4zM4 17.5V20M20 17.5V20M6.5 12v-2a1 1 0 0 1 1-1h2.5a1 1 0 0 1 1 1v2M13 12v-2a1 1 0 0 1 1-1h2.5a1 1 0 0 1 1 1v2"
      />
    </svg>
  `,
})
export class HotelBedIcon {}
