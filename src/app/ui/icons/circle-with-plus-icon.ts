/*
 * Shows the Heroicons plus circle at the same fixed 24 pixels as CircleWithMinusIcon, so the two
 * can stand side by side as a pair.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroPlusCircle } from '@ng-icons/heroicons/outline';

/** A plus sign in a circle. */
@Component({
  selector: 'shared-circle-with-plus-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon style="width: 24px; height: 24px" [svg]="drawing" />`,
})
export class CircleWithPlusIcon {
  protected readonly drawing = heroPlusCircle;
}
