/*
 * Shows the Heroicons minus circle at a fixed 24 by 24 pixels, so resizing the host doesn't scale
 * it; the colour is inherited.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroMinusCircle } from '@ng-icons/heroicons/outline';

/** A minus sign in a circle. */
@Component({
  selector: 'shared-circle-with-minus-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon style="width: 24px; height: 24px" [svg]="drawing" />`,
})
export class CircleWithMinusIcon {
  protected readonly drawing = heroMinusCircle;
}
