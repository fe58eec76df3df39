/*
 * Draws two crossing strokes in the surrounding text colour, scaled to fit the host without
 * distorting the 16 by 17 box.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'ui-plus',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 16 17" width="100%" height="100%">
      <path fill="none" stroke="currentColor" stroke-width="1.33" stroke-linecap="round" d="M2.7 8.9h10.6M8 3.6v10.7" />
    </svg>
  `,
})
export class Plus {}
