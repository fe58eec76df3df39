import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCheckCircle } from '@ng-icons/heroicons/outline';
import { BenefitIcon } from './benefit-icon';

/** A tick in a ring. */
@Component({
  selector: 'shared-earn-tavropoints-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class EarnTavropointsIcon extends BenefitIcon {
  protected readonly drawing = heroCheckCircle;
}
