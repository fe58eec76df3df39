/*
 * Draws the same coins as TavroPointsIconPlain, but at a fixed size of 24 and on top of
 * BenefitIcon instead of PlainIcon.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { BenefitIcon } from './benefit-icon';
import { coins } from './drawings';

/** The coins of the points. */
@Component({
  selector: 'shared-tavropoints-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class TavropointsIcon extends BenefitIcon {
  protected readonly drawing = coins;
}
