/*
 * Draws a filled mark that stretches to the box around it, in a single colour.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The airline's accept mark. */
@Component({
  selector: 'ui-tavro-accept',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%" [style.color]="color()">
      <path
        fill="currentColor"
        d="M4 13c1-1.5 2.5-1.7 3.6-.5l2.7 3C13.5 11.2 17 7.3 21 4.2c-3.4 4.7-6.4 9.7-8.9 15.1-.6 1.4-2.2 1.4-3 .2L4 13z"
      />
    </svg>
  `,
})
export class TavroAccept {
  /**
   * Sets the CSS color of the svg, which the path picks up as currentColor.
   */
  readonly color = input('#FFFFFF');
}
