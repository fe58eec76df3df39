import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroUserGroup } from '@ng-icons/heroicons/outline';

/** Three people. */
@Component({
  selector: 'shared-user-group',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block size-10' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class UserGroup {
  protected readonly drawing = heroUserGroup;
}
