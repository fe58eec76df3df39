/*
 * Shows the crossed-out eye from Heroicons, in the same fixed size as EyeIcon, so that swapping
 * the two moves nothing.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroEyeSlash } from '@ng-icons/heroicons/outline';

@Component({
  selector: 'shared-eye-slash-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-6' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class EyeSlashIcon {
  protected readonly drawing = heroEyeSlash;
}
