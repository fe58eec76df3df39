/*
 * Shows the Heroicons map pin outline at the full size of its host, in the text colour; it takes
 * no inputs.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroMapPin } from '@ng-icons/heroicons/outline';

/** A location pin. */
@Component({
  selector: 'shared-destination-address',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class DestinationAddress {
  protected readonly drawing = heroMapPin;
}
