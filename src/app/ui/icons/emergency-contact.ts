/*
 * Shows the Heroicons user outline, scaled to its host, so the surrounding layout must give it a
 * size.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroUser } from '@ng-icons/heroicons/outline';

/** A person to call. */
@Component({
  selector: 'shared-emergency-contact',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class EmergencyContact {
  protected readonly drawing = heroUser;
}
