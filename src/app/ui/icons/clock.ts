/*
 * Shows the Heroicons clock outline with optional size and colour.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroClock } from '@ng-icons/heroicons/outline';
import type { IconLength } from './icon-length';

@Component({
  selector: 'shared-clock',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon
    size="100%"
    [style.width.px]="width() || null"
    [style.height.px]="height() || null"
    [style.color]="color()"
    [svg]="drawing"
  />`,
})
export class Clock {
  /**
   * An empty or zero length becomes null, which removes the inline style and leaves the 100% size
   * in force; 20 gives 20px.
   */
  readonly width = input<IconLength>('');
  readonly height = input<IconLength>('');
  readonly color = input('');
  protected readonly drawing = heroClock;
}
