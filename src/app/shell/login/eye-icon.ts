/*
 * Shows the outlined eye from Heroicons, scaled to fill a host whose size is fixed by its classes.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroEye } from '@ng-icons/heroicons/outline';

@Component({
  selector: 'shared-eye-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-6' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class EyeIcon {
  protected readonly drawing = heroEye;
}
