import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Skeleton } from '../../../ui/skeleton/skeleton';

/** A placeholder for a hotel's card. */
@Component({
  selector: 'shared-hotels-availability-loading-card',
  imports: [Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card flex overflow-hidden p-0! max-md:flex-col', 'aria-hidden': 'true' },
  template: `
    <app-skeleton class="h-28 shrink-0 rounded-none! md:h-50 md:w-50" width="" height="" />
    <div class="flex flex-1 gap-4 p-4 max-md:flex-col">
      <div class="grid flex-1 content-start gap-2">
        <app-skeleton width="60%" height="24px" />
        <app-skeleton width="80%" />
        <app-skeleton width="40%" height="24px" />
        <app-skeleton width="70%" />
      </div>
      <div class="flex items-end justify-between gap-3 md:flex-col">
        <app-skeleton width="112px" height="68px" />
        <app-skeleton class="rounded-full!" width="128px" height="44px" />
      </div>
    </div>
  `,
})
export class HotelsAvailabilityLoadingCard {}
