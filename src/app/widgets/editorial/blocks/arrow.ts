import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Direction } from '../../../ui/icons/turn';
import { turnOf } from '../../../ui/icons/turn';

/** An arrow for links. It points away from its `direction`, so "left" points right. */
@Component({
  selector: 'shared-arrow',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 24 17" [attr.width]="width()" [attr.height]="height()" [attr.fill]="color()" [style.rotate.deg]="turn()">
      <path d="M8.5 0 0 8.5 8.5 17l1.8-1.8-5.4-5.4H24V7.2H4.9l5.4-5.400z" />
    </svg>
  `,
})
export class Arrow {
  readonly width = input<number>();
  readonly height = input<number>();
  readonly color = input('currentColor');
  readonly direction = input<Direction>('right');

  protected readonly turn = turnOf(this.direction, { right: 0, down: 90, left: 180, up: 270 });
}
