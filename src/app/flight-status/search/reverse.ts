/*
 * Wraps a single outline icon as an element of its own; at a size of 100% the drawing takes its
 * dimensions from its surroundings.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowsRightLeft } from '@ng-icons/heroicons/outline';

/** Two arrows in opposite directions. */
@Component({
  selector: 'shared-reverse',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class Reverse {
  protected readonly drawing = heroArrowsRightLeft;
}
