/*
 * Passes the outline of two chat bubbles to ng-icon at a fixed size of 24, and leaves anything
 * around the drawing to BenefitIcon.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroChatBubbleLeftRight } from '@ng-icons/heroicons/outline';
import { BenefitIcon } from './benefit-icon';

/** Two people talking. */
@Component({
  selector: 'shared-support-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class SupportIcon extends BenefitIcon {
  protected readonly drawing = heroChatBubbleLeftRight;
}
