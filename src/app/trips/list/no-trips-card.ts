import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { TrackClick } from '../../ui/track-click/track-click';

/** Shown if there are no upcoming trips, with the ways to get one. */
@Component({
  selector: 'shared-no-trips-card',
  imports: [ButtonsPrimary, ButtonsSecondary, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card flex flex-col items-center gap-2 py-6! text-center' },
  template: `
    <img class="mb-2 h-40" src="/assets/icons/person-suitcase-airport.svg" width="240" height="160" alt="Person walking through airport" />
    <h2 class="text-lg">Looks like you have no trips yet.</h2>
    <p class="text-muted">Find an existing trip or book your next flight today.</p>
    <div class="mt-4 flex w-full max-w-md flex-col gap-3 sm:flex-row">
      <button
        type="button"
        class="flex-1"
        sharedButtonsPrimary
        sharedTrackClick="mytrips_empty_searchflights"
        (click)="searchFlightsClicked.emit()"
      >
        Search Flights
      </button>
      <button type="button" class="flex-1" sharedButtonsSecondary sharedTrackClick="mytrips_empty_addtrip" (click)="addTripClicked.emit()">
        Find Trip
      </button>
    </div>
  `,
})
export class NoTripsCard {
  readonly addTripClicked = output();
  readonly searchFlightsClicked = output();
}
