/*
 * Draws a fixed glyph whose size in pixels and colour come from inputs. The host has the contents
 * class, so it makes no box and the parent lays out the inner ng-icon directly.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroShieldCheck } from '@ng-icons/heroicons/outline';
import type { IconLength } from './icon-length';

/** A shield with a tick. */
@Component({
  selector: 'shared-priority-boarding-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `<ng-icon [style.width.px]="width()" [style.height.px]="height()" [style.color]="color()" [svg]="drawing" />`,
})
export class PriorityBoardingIcon {
  readonly width = input<IconLength>(16);
  readonly height = input<IconLength>(16);
  readonly color = input('#002859');
  protected readonly drawing = heroShieldCheck;
}
