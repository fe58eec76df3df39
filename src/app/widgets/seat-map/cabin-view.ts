import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Passenger } from '../../core/model/booking/booking';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import { mediaQuery } from '../../platform/device/media-query';
import { PlaneBody } from './plane/plane-body';
import type { ShownSeatMap } from './seat-map-seatmap';
import { SeatMapSeatmap } from './seat-map-seatmap';

/** A flight's seats: inside the drawing of the plane, or alone where there is no room for it. Only what shows is built. */
@Component({
  selector: 'app-cabin-view',
  imports: [PlaneBody, SeatMapSeatmap],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-plane-body isMobile [equipment]="equipmentType()">
      <shared-seat-map-seatmap
        [data]="data()"
        [passengerSelected]="passengerSelected()"
        [displayOnly]="displayOnly()"
        [selectedSeats]="selectedSeats()"
        [originalSelectedSeats]="originalSelectedSeats()"
        [passengers]="passengers()"
        [equipmentType]="equipmentType()"
        (onSelectSeat)="onSelectSeat.emit($event)"
      />
    </shared-plane-body>
  `,
})
export class CabinView {
  readonly data = input.required<ShownSeatMap | null | undefined>();
  /** The guest who is choosing. */
  readonly passengerSelected = input<Passenger>();
  readonly displayOnly = input(false, { transform: booleanAttribute });
  readonly selectedSeats = input<readonly SeatSelection[]>([]);
  /** Held before this visit. */
  readonly originalSelectedSeats = input<readonly SeatSelection[]>([]);
  readonly passengers = input<readonly Passenger[]>([]);
  readonly equipmentType = input<string | null>();
  /** Stands in a card, which takes some of the screen's width. */
  readonly inCard = input(false, { transform: booleanAttribute });

  readonly onSelectSeat = output<SeatTap>();

  private readonly isWide = mediaQuery('(width >= 401px)');
  private readonly isWideForCard = mediaQuery('(width >= 421px)');
  protected readonly isDrawn = computed(() => (this.inCard() ? this.isWideForCard() : this.isWide()));
}
