/*
 * Draws the outline wifi icon of heroicons with no size of its own: it fills whatever box the
 * parent gives it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroWifi } from '@ng-icons/heroicons/outline';

/** A wireless signal. */
@Component({
  selector: 'shared-wifi',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class Wifi {
  protected readonly drawing = heroWifi;
}
