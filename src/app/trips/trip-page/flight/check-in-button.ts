/*
 * Shows one button whose label is the action itself, and passes a click on to the payments, the
 * check-in or the boarding pass. The action comes in from outside, so the button decides nothing
 * and keeps no state; it needs the journey key for everything but paying.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { TrackClick } from '../../../ui/track-click/track-click';
import { EditTrip } from '../edit-trip';
import { CheckInFromTrip } from './check-in-from-trip';
import type { NextAction } from './flight-card-state';

/** The next thing to do before a flight. */
@Component({
  selector: 'shared-manage-trip-check-in-button',
  imports: [ButtonsPrimary, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (action(); as action) {
      <button
        type="button"
        id="my-trips-check-in-button"
        sharedButtonsPrimary
        class="w-full"
        sharedTrackClick="managetrip_checkin"
        [isOutlined]="isOutlined()"
        (click)="act(action)"
      >
        {{ action }}
      </button>
    }
  `,
})
export class CheckInButton {
  private readonly edit = inject(EditTrip);
  private readonly checkIn = inject(CheckInFromTrip);

  readonly journeyKey = input.required<string>();
  /**
   * Null renders no button, and the host's empty:hidden class then takes the element out of the
   * layout.
   */
  readonly action = input.required<NextAction | null>();
  readonly isOutlined = input(false);

  protected act(action: NextAction) {
    switch (action) {
      case 'Pay Now':
        return this.edit.redirectToPayments();
      case 'Action Required':
        return this.checkIn.acknowledgeAndCheckIn(this.journeyKey());
      case 'View Boarding Pass':
        return this.checkIn.redirectToBoardingPass(this.journeyKey());
      // Labels without a case of their own, such as 'Check In', start the ordinary check-in.
      default:
        return this.checkIn.goToCheckIn(this.journeyKey());
    }
  }
}
