import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroLockClosed } from '@ng-icons/heroicons/outline';
import { PlainIcon } from './plain-icon';

/** A padlock, for levels that the member hasn't reached. */
@Component({
  selector: 'shared-lock-closed',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class LockClosed extends PlainIcon {
  protected readonly drawing = heroLockClosed;
}
