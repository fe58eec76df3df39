import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PlaneComponent } from '../../ui/icons/plane-component';

/** Two places with a plane between them. Each side shows the content that is passed in for it. */
@Component({
  selector: 'shared-station-display-v3',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-[44%_minmax(0,1fr)_44%] items-start' },
  template: `
    <div class="min-w-0"><ng-content select="[left-side]" /></div>
    <div class="grid justify-items-center text-primary">
      <shared-plane class="size-[22px]" role="img" aria-label="Plane" />
      <ng-content select="[below-plane]" />
    </div>
    <div class="min-w-0 text-right"><ng-content select="[right-side]" /></div>
  `,
})
export class StationDisplayV3 {}
