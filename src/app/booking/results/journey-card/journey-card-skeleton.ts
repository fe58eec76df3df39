import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Skeleton } from '../../../ui/skeleton/skeleton';

/** A placeholder for a flight while the search is running. */
@Component({
  selector: 'app-availability-journey-skeleton',
  imports: [Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card @container block', 'aria-busy': 'true' },
  template: `
    <div class="@2xl:flex @2xl:items-center @2xl:gap-8">
      <div class="flex-1">
        <app-skeleton width="64px" height="12px" label="Loading flights" />
        <div class="mt-3 flex items-center gap-3" aria-hidden="true">
          <app-skeleton class="flex-none" width="76px" height="46px" />
          <app-skeleton height="14px" />
          <app-skeleton class="flex-none" width="76px" height="46px" />
        </div>
      </div>
      <div
        class="mt-3 flex items-center justify-between border-t border-line pt-3 @2xl:mt-0 @2xl:w-80 @2xl:border-t-0 @2xl:border-l @2xl:py-2 @2xl:pl-8"
        aria-hidden="true"
      >
        <app-skeleton width="72px" height="40px" />
        <app-skeleton class="rounded-full!" width="128px" height="44px" />
      </div>
    </div>
  `,
})
export class JourneyCardSkeleton {}
