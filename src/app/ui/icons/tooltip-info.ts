/*
 * Draws ring and letter as strokes of one colour, at a given size or filling the host.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconLength } from './icon-length';

/** An italic letter i in a ring. */
@Component({
  selector: 'shared-tooltip-info',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" [attr.width]="width() || '100%'" [attr.height]="height() || '100%'" [style.color]="color()">
      <g fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
        <circle cx="12" cy="12" r="9" />
        <path d="M12.8 7.3h.01M10 11.2c1.5-1.2 2.8-1.3 2.4.3l-.9 3.7c-.3 1.5 1 1.4 2.3.3" stroke-width="1.7" />
      </g>
    </svg>
  `,
})
export class TooltipInfo {
  /**
   * The template uses || here, so 0 also means 100% and can't hide the icon.
   */
  readonly width = input<IconLength>('');
  readonly height = input<IconLength>('');
  /**
   * Reaches both strokes through currentColor.
   */
  readonly color = input('');
}
