/*
 * Draws the outline bolt of the heroicons set as wide as its host element, so the surrounding
 * layout decides the size.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroBolt } from '@ng-icons/heroicons/outline';

/** A flash of lightning. */
@Component({
  selector: 'shared-power',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class Power {
  protected readonly drawing = heroBolt;
}
