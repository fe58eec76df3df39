import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { BenefitIcon } from './benefit-icon';
import { twoPeople } from './drawings';

/** Two people, for the discount that one of them gets. */
@Component({
  selector: 'shared-buddy-discount-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class BuddyDiscountIcon extends BenefitIcon {
  protected readonly drawing = twoPeople;
}
