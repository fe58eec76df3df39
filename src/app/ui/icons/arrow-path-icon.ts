/*
 * Shows a solid Heroicons drawing that fills its host, whose size-6 class sets the size.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowPathSolid } from '@ng-icons/heroicons/solid';

/** Two arrows in a circle. */
@Component({
  selector: 'shared-arrow-path-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex size-6' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class ArrowPathIcon {
  /**
   * Held in a field because templates can't reach imports.
   */
  protected readonly drawing = heroArrowPathSolid;
}
