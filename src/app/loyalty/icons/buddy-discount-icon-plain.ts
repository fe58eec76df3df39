import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { twoPeople } from './drawings';
import { PlainIcon } from './plain-icon';

/** Two people, without a disc. */
@Component({
  selector: 'buddy-discount-icon, shared-buddy-discount-icon-plain',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class BuddyDiscountIconPlain extends PlainIcon {
  protected readonly drawing = twoPeople;
}
