import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { BenefitIcon } from './benefit-icon';
import { seatWithBadge } from './drawings';

/** A better seat. */
@Component({
  selector: 'shared-bundle-upgrade-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class BundleUpgradeIcon extends BenefitIcon {
  protected readonly drawing = seatWithBadge;
}
