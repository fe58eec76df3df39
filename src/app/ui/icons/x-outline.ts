/*
 * Shows the outline cross with its size and colour set by the caller.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroXMark } from '@ng-icons/heroicons/outline';
import type { IconLength } from './icon-length';

/** A cross, for closing something. */
@Component({
  selector: 'ui-x-outline',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon [style.width.px]="width()" [style.height.px]="height()" [style.color]="color()" [svg]="drawing" />`,
})
export class XOutline {
  /**
   * Bound with a px suffix, so it must be a plain number: 32 becomes 32px, but "100%" would give
   * an invalid width.
   */
  readonly width = input<IconLength>(32);
  readonly height = input<IconLength>(32);
  readonly color = input('var(--color-primary)');
  protected readonly drawing = heroXMark;
}
