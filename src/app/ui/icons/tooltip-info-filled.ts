/*
 * Draws a solid disc in the chosen colour and paints the letter over it. The letter is a white
 * stroke, not a hole, so it stays white on any background.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** A disc with an italic letter i cut out. */
@Component({
  selector: 'shared-tooltip-info-filled',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width() || '100%'" [attr.height]="height() || '100%'" [style.color]="color()">
      <circle cx="12" cy="12" r="10.5" fill="currentColor" />
      <path
        fill="none"
        stroke="#fff"
        stroke-width="1.9"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M12.8 7h.01M10 11.2c1.5-1.2 2.8-1.3 2.4.3l-.9 3.7c-.3 1.5 1 1.4 2.3.3"
      />
    </svg>
  `,
})
export class TooltipInfoFilled {
  /**
   * A falsy length, 0 included, is replaced by 100%, which fills the host.
   */
  readonly width = input<IconLength>('');
  readonly height = input<IconLength>('');
  readonly color = input('#6B7280');
}
