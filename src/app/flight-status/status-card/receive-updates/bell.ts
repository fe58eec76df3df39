import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroBell } from '@ng-icons/heroicons/outline';

/** A bell. */
@Component({
  selector: 'shared-bell',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class Bell {
  protected readonly drawing = heroBell;
}
