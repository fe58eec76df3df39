import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { GuestSeat } from './booked-extras';
import { ReadableSeatClassPipe } from './readable-seat-class-pipe';
import { StationsLine } from './stations-line';

/** A guest's seats on a journey. */
@Component({
  selector: 'shared-manage-trip-seats-info',
  imports: [ReadableSeatClassPipe, StationsLine],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-1' },
  template: `
    @for (seat of seats(); track $index) {
      <div role="group" [attr.aria-label]="'Seat ' + seat.unitDesignator">
        @if (showStations()) {
          <app-stations-line [stations]="[seat.departureStation, seat.arrivalStation]" />:
        }
        {{ seat.unitDesignator }} - {{ seat.seatDescription | readableSeatClass }}
      </div>
    }
  `,
})
export class SeatsInfo {
  readonly seats = input.required<readonly GuestSeat[]>();
  readonly showStations = input(false, { transform: booleanAttribute });
}
