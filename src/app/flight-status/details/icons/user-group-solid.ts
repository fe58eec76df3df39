/*
 * Draws the solid group icon of heroicons through `ng-icon`; at 100% it takes its size from the
 * host, which lays out as flex.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroUserGroupSolid } from '@ng-icons/heroicons/solid';

/** Three people. */
@Component({
  selector: 'shared-user-group-solid',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class UserGroupSolid {
  protected readonly drawing = heroUserGroupSolid;
}
