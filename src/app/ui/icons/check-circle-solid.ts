/*
 * Shows one fixed solid drawing that fills its host, without the choice of variants that the
 * CheckCircleIcon component has.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCheckCircleSolid } from '@ng-icons/heroicons/solid';

/** A disc with a check mark cut out. */
@Component({
  selector: 'shared-check-circle-solid',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class CheckCircleSolid {
  protected readonly drawing = heroCheckCircleSolid;
}
