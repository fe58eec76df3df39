/*
 * Draws a dial as an SVG that takes its size and colour from signal inputs. The even-odd rule
 * keeps the inside of the dial empty, so that the needle and the marks of the second path stay
 * visible in the same colour. Screen readers skip it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The icon for the speed: a dial with a needle. */
@Component({
  selector: 'shared-speed-outline',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width()" [attr.height]="height()" [attr.fill]="color()">
      <path
        fill-rule="evenodd"
        d="M12 4a10 10 0 0 0-8.3 15.6l.3.4h16l.3-.4A10 10 0 0 0 12 4Zm0 1.8A8.2 8.2 0 0 1 19 18.2H5A8.2 8.2 0 0 1 12 5.8Z"
      />
      <path
        d="m16.9 8.3-3.1 5.9a2 2 0 1 1-2.1-1.3l5.2-4.6ZM11.1 7h1.8v2h-1.8V7ZM5.8 13.1h2v1.8h-2v-1.8Zm10.4 0h2v1.8h-2v-1.8ZM7.2 9.5l1.3-1.3 1.4 1.4-1.3 1.3-1.4-1.4Z"
      />
    </svg>
  `,
})
export class SpeedOutline {
  readonly width = input(24);
  readonly height = input(24);
  readonly color = input('#001633');
}
