import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroMapPin } from '@ng-icons/heroicons/outline';

/** A pin on a map. */
@Component({
  selector: 'shared-map-pin-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block size-10' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class MapPinIcon {
  protected readonly drawing = heroMapPin;
}
