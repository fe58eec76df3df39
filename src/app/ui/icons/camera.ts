/*
 * Shows the Heroicons camera outline at the full size of its host, so the place that uses it
 * decides the size.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCamera } from '@ng-icons/heroicons/outline';

@Component({
  selector: 'shared-camera',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class Camera {
  protected readonly drawing = heroCamera;
}
