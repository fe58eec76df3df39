/*
 * Passes the shared noDollar drawing to ng-icon at a fixed size of 24; anything around the drawing
 * is left to BenefitIcon.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { BenefitIcon } from './benefit-icon';
import { noDollar } from './drawings';

/** A crossed-out dollar sign. */
@Component({
  selector: 'shared-no-fees-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class NoFeesIcon extends BenefitIcon {
  protected readonly drawing = noDollar;
}
