/*
 * Draws a fixed glyph whose box and colour come from three optional inputs.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroNoSymbol } from '@ng-icons/heroicons/outline';
import type { IconLength } from './icon-length';

/** Marks what a fare doesn't include. */
@Component({
  selector: 'shared-not-allowed-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon [style.width.px]="width()" [style.height.px]="height()" [style.color]="color()" [svg]="drawing" />`,
})
export class NotAllowedIcon {
  /**
   * The template adds the unit, so 32 and "32" both give 32px, but a text with its own unit, such
   * as "2rem", would be invalid.
   */
  readonly width = input<IconLength>(32);
  readonly height = input<IconLength>(32);
  readonly color = input('#6B6B6B');
  protected readonly drawing = heroNoSymbol;
}
