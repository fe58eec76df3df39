/*
 * Draws an i whose style, size, colour and angle come from inputs. Both shapes are stroked with
 * currentColor, so the colour set on the svg reaches them.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';
import { turnOf } from './turn';

/** A letter i in a ring: upright and heavy, or "cursive". */
@Component({
  selector: 'shared-info-outline',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      stroke-linecap="round"
      stroke-linejoin="round"
      [attr.width]="width() || '100%'"
      [attr.height]="height() || '100%'"
      [style.color]="color()"
      [style.rotate.deg]="turn()"
    >
      @if (variant() === 'cursive') {
        <circle cx="12" cy="12" r="10.5" stroke-width="1.2" />
        <path stroke-width="1.5" d="M12.8 7h.01M10 11.2c1.5-1.2 2.8-1.3 2.4.3l-.9 3.7c-.3 1.5 1 1.4 2.3.3" />
      } @else {
        <circle cx="12" cy="12" r="10" stroke-width="2.2" />
        <path stroke-width="2.2" d="M12 7.5h.01M12 11.500v5" />
      }
    </svg>
  `,
})
export class InfoOutline {
  /**
   * An empty string or the number 0 becomes 100% in the template, which fills the host.
   */
  readonly width = input<IconLength>('');
  readonly height = input<IconLength>('');
  readonly color = input.required<string>();
  readonly direction = input('up');
  /**
   * Only the exact word "cursive" selects the lighter form; any other value draws the heavy one.
   */
  readonly variant = input('default');

  /**
   * The letter is drawn upright, so up is 0, and degrees run clockwise from there.
   */
  protected readonly turn = turnOf(this.direction, { up: 0, right: 90, down: 180, left: 270 });
}
