import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroWifi } from '@ng-icons/heroicons/outline';
import { BenefitIcon } from './benefit-icon';

/** The WiFi symbol. */
@Component({
  selector: 'shared-free-wifi-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon size="24" [svg]="drawing" />`,
})
export class FreeWifiIcon extends BenefitIcon {
  protected readonly drawing = heroWifi;
}
