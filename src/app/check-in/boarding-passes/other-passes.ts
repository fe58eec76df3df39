/*
 * Renders links to the saved passes of other flights, and nothing at all when there are none. The
 * parent hands in the trip on display, and a computed list filters the saved flights against it. A
 * link carries the journey key in its path, and the record locator and a cache flag in its query.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { FormatDateTimePipe } from '../../widgets/journey/journey-pipes';
import { BoardingPassCacheService } from '../saved-passes/boarding-pass-cache-service';
import type { PassTrip } from '../saved-passes/saved-pass-rules';

/** Leads to the other saved passes. Without a network there is no other way to them. */
@Component({
  selector: 'app-other-passes',
  imports: [FormatDateTimePipe, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (others().length) {
      <nav class="card mx-auto mt-4 max-w-105" aria-labelledby="other-passes">
        <h2 id="other-passes" class="text-base">Other Boarding Passes</h2>
        <ul>
          @for (flight of others(); track flight) {
            <li class="border-line not-first:border-t">
              <a
                class="flex min-h-11 items-center justify-between gap-3"
                [routerLink]="[page, flight.journeyKey]"
                [queryParams]="{ cache: true, recordLocator: flight.recordLocator }"
              >
                <span class="font-semibold text-primary-dark">{{ flight.origin }} to {{ flight.destination }}</span>
                <span class="text-sm text-muted">{{ flight.departure | formatDateTime: 'MMM D, h:mm a' }}</span>
              </a>
            </li>
          }
        </ul>
      </nav>
    }
  `,
})
export class OtherPasses {
  private readonly saved = inject(BoardingPassCacheService);

  readonly shown = input.required<PassTrip>();

  protected readonly page = MobileCheckInRoutes.BoardingPasses;
  /**
   * Both keys must match for a flight to be left out. If journey J1 of booking AAA is on display,
   * J1 of booking BBB stays in the list, as does J2 of booking AAA.
   */
  protected readonly others = computed(() => {
    const { journeyKey, request } = this.shown();
    return this.saved.flights().filter((flight) => flight.journeyKey !== journeyKey || flight.recordLocator !== request.recordLocator);
  });
}
