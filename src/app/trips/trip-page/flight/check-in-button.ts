import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { TrackClick } from '../../../ui/track-click/track-click';
import { EditTrip } from '../edit-trip';
import type { FlightActions } from './flight-card-state';

/** The next thing to do before a flight. */
@Component({
  selector: 'shared-manage-trip-check-in-button',
  imports: [ButtonsPrimary, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (actions().pay) {
      <button
        type="button"
        id="my-trips-check-in-button"
        sharedButtonsPrimary
        class="w-full"
        sharedTrackClick="managetrip_checkin"
        (click)="edit.redirectToPayments()"
      >
        Pay Now
      </button>
    }
  `,
})
export class CheckInButton {
  protected readonly edit = inject(EditTrip);

  readonly actions = input.required<FlightActions>();
}
