/*
 * Draws the seat at 100% of the host, so PlainIcon's width and height inputs set its size; two
 * selectors create the same component.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { seatWithBadge } from './drawings';
import { PlainIcon } from './plain-icon';

/** The premium seat, without a disc. */
@Component({
  selector: 'velmar-seat-icon, shared-velmar-seat-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class VelmarSeatIcon extends PlainIcon {
  protected readonly drawing = seatWithBadge;
}
