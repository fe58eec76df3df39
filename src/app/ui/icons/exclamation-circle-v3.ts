import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroExclamationCircle } from '@ng-icons/heroicons/outline';

/** An exclamation mark in a ring that flows with the text. */
@Component({
  selector: 'shared-exclamation-circle-v3',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class ExclamationCircleV3 {
  protected readonly drawing = heroExclamationCircle;
}
