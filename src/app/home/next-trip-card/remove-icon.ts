/*
 * Draws a small inline SVG whose size and fill follow three inputs with defaults. The host carries
 * aria-hidden, so a screen reader passes over it and the text beside it has to carry the meaning.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A cross in a ring, for a cancelled flight. */
@Component({
  selector: 'ui-remove-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 14 14" [attr.width]="width()" [attr.height]="height()" [attr.fill]="color()">
      <path
        fill-rule="evenodd"
        d="M7 0a7 7 0 1 0 0 14A7 7 0 0 0 7 0Zm0 1.3a5.7 5.7 0 1 1 0 11.4A5.7 5.7 0 0 1 7 1.3ZM4.9 4 4 4.9 6.1 7 4 9.1l.9.9L7 7.9l2.1 2.1.9-.9L7.9 7 10 4.9 9.1 4 7 6.1Z"
      />
    </svg>
  `,
})
export class RemoveIcon {
  readonly width = input(24);
  readonly height = input(24);
  readonly color = input('#E40707');
}
