/*
 * Passes the ticket outline to ng-icon at a fixed size of 24, and adds only this drawing to what
 * it inherits from BenefitIcon.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroTicket } from '@ng-icons/heroicons/outline';
import { BenefitIcon } from './benefit-icon';

/** A ticket, for boarding first. */
@Component({
  selector: 'shared-loyalty-priority-boarding-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class LoyaltyPriorityBoardingIcon extends BenefitIcon {
  protected readonly drawing = heroTicket;
}
