/*
 * Draws a pin and an aircraft as one SVG, sized and coloured through signal inputs. The even-odd
 * rule fills every second shape of the nested pin path, which leaves a hollow ring with a dot
 * inside; without it the overlaps could fill up. Screen readers skip the whole element.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The icon for the distance to go: an aircraft on its way to a pin. */
@Component({
  selector: 'shared-distance-outline',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [attr.fill]="color()">
      <path
        fill-rule="evenodd"
        d="M12 1a6 6 0 0 0-6 6c0 3.6 3.9 7 6 8.6 2.1-1.6 6-5 6-8.6a6 6 0 0 0-6-6Zm0 1.8A4.2 4.2 0 0 1 16.2 7c0 2.2-2.2 4.6-4.2 6.3-2-1.7-4.2-4.1-4.2-6.3A4.2 4.2 0 0 1 12 2.8ZM12 5a2 2 0 1 0 0 4 2 2 0 0 0 0-4Z"
      />
      <path
        d="M20.5 19.5c0 .5-.6.8-1.4.8h-3.3L13.2 23h-1.3l1.1-2.7H8.2L7 21.6H6l.6-2.1-.6-2.1h1l1.2 1.3H13L11.9 16h1.3l2.6 2.7h3.3c.8 0 1.4.3 1.4.8Z"
      />
    </svg>
  `,
})
export class DistanceOutline {
  readonly width = input(24);
  readonly height = input(24);
  readonly color = input('#001633');
}
