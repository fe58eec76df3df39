/*
 * Passes the gift outline to ng-icon at a fixed size of 24, and adds only this drawing to what it
 * inherits from BenefitIcon.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroGift } from '@ng-icons/heroicons/outline';
import { BenefitIcon } from './benefit-icon';

/** A gift box, for a benefit to choose. */
@Component({
  selector: 'shared-tavry-select-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class TavrySelectIcon extends BenefitIcon {
  protected readonly drawing = heroGift;
}
