import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { SeatType } from '../../../core/seats/seat-class';
import type { GuestSeat } from './guest-seats';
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
        {{ seat.unitDesignator }}
        @if (seat.seatDescription; as seatClass) {
          - {{ seatClass | readableSeatClass }}
        }
      </div>
    }
    @if (canEdit() && betterSeat(); as seat) {
      <p class="text-xs">Your bundle includes {{ seat }} seat. Choose it under Edit.</p>
    }
  `,
})
export class SeatsInfo {
  readonly seats = input.required<readonly GuestSeat[]>();
  readonly showStations = input(false, { transform: booleanAttribute });
  readonly canEdit = input(false, { transform: booleanAttribute });

  protected readonly betterSeat = computed(() => {
    const type = this.seats().find(({ betterSeat }) => betterSeat)?.betterSeat;
    return type && `${type === SeatType.ExtraLegroom ? 'an' : 'a'} ${type}`;
  });
}
