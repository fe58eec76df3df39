/*
 * Draws an SVG whose width, height and fill are bound to signal inputs. The paths set no fill of
 * their own, so both take the given colour, and screen readers skip the host, so nearby text has
 * to name the figure.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The icon for the altitude: an aircraft and an arrow up. */
@Component({
  selector: 'shared-altitude-outline',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [attr.fill]="color()">
      <path d="m12 1 4.2 4.2-1.2 1.2-2.1-2.1V9h-1.8V4.3L9 6.4 7.8 5.2 12 1Z" />
      <path
        d="M12 10.5c.8 0 1.4 1 1.4 2.1v2l7.1 4v1.7l-7.1-2v2.3l1.8 1.3V23L12 22.2 8.8 23v-1.1l1.8-1.3v-2.3l-7.1 2v-1.7l7.1-4v-2c0-1.1.6-2.1 1.4-2.1Z"
      />
    </svg>
  `,
})
export class AltitudeOutline {
  readonly width = input(24);
  readonly height = input(24);
  readonly color = input('#001633');
}
