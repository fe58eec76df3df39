/*
 * Draws an arrow leaving a square at the size of its host; opening the new tab is up to the link
 * around it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowTopRightOnSquare } from '@ng-icons/heroicons/outline';

/** The icon for links that leave the app. */
@Component({
  selector: 'shared-open-in-a-new-tab',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class OpenInANewTab {
  protected readonly drawing = heroArrowTopRightOnSquare;
}
