import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowTrendingUp } from '@ng-icons/heroicons/outline';
import { BenefitIcon } from './benefit-icon';

/** A rising line, for more points on the same flight. */
@Component({
  selector: 'shared-boost-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class BoostIcon extends BenefitIcon {
  protected readonly drawing = heroArrowTrendingUp;
}
