/*
 * Shows the outline user drawing at a fixed 24 px; a caller can change just its colour.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroUserCircle } from '@ng-icons/heroicons/outline';

/** A person in a circle. */
@Component({
  selector: 'shared-user-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon style="width: 24px; height: 24px" [style.color]="color()" [svg]="drawing" />`,
})
export class UserIcon {
  /**
   * By default, the icon takes the text colour of its surroundings.
   */
  readonly color = input('currentColor');
  protected readonly drawing = heroUserCircle;
}
