/*
 * Draws the coins at 100% of the host, so the width and height inputs inherited from PlainIcon
 * decide how large they appear.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { coins } from './drawings';
import { PlainIcon } from './plain-icon';

/** The coins of the points, without a disc. */
@Component({
  selector: 'tavro-points-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class TavroPointsIconPlain extends PlainIcon {
  protected readonly drawing = coins;
}
