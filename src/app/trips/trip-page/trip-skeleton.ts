import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Skeleton } from '../../ui/skeleton/skeleton';

/** Takes the place of the trip until it has loaded. */
@Component({
  selector: 'app-trip-skeleton',
  imports: [Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  template: `
    <app-skeleton class="rounded-card!" height="56px" label="Loading your trip" />
    <app-skeleton class="rounded-card!" height="420px" />
    <app-skeleton class="rounded-card!" height="420px" />
  `,
})
export class TripSkeleton {}
