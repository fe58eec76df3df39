import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ManageTripService } from '../manage-trip-service';

/** The trip's codes, its flights and its receipt. */
@Component({
  selector: 'shared-manage-trip-flight-tab',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section class="card flex items-center justify-between">
      <span class="text-muted">Flight Confirmation:</span>
      <strong class="font-heading text-lg">{{ trip()?.recordLocator }}</strong>
    </section>
  `,
})
export class FlightTab {
  protected readonly trip = inject(ManageTripService).trip;
}
