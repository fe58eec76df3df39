/*
 * Shows the Heroicons ticket outline, stretched to the host's size-6 box; the colour is that of
 * the surrounding text.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroTicket } from '@ng-icons/heroicons/outline';

@Component({
  selector: 'shared-boarding-pass-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex size-6' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class BoardingPassIcon {
  protected readonly drawing = heroTicket;
}
