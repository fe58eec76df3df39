import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Passenger } from '../../core/model/booking/booking';
import { getUnitSeatClass, getUnitSeatType } from '../../core/seats/seat-class';
import type { SeatMapUnit, SeatMapWithFees } from '../../core/seats/seat-map';
import { getPassengerGroupFee } from '../../core/seats/seat-map';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import { getPassengerInitials, statusOf } from './cell-state';
import { layOutGrid } from './grid-layout';
import { SeatMapSeat } from './seat-map-seat';

/** A seat map; without prices where nobody is choosing. */
export type ShownSeatMap = Pick<SeatMapWithFees, 'seatMap'> & Partial<Pick<SeatMapWithFees, 'fees'>>;

/** The cabin of one flight, from which a guest picks a seat. */
@Component({
  selector: 'shared-seat-map-seatmap',
  imports: [SeatMapSeat],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './seat-map-seatmap.html',
  styleUrl: './seat-map-seatmap.css',
})
export class SeatMapSeatmap {
  readonly data = input.required<ShownSeatMap | null | undefined>();
  /** The guest who is choosing. */
  readonly passengerSelected = input<Passenger>();
  readonly displayOnly = input(false, { transform: booleanAttribute });
  readonly selectedSeats = input<readonly SeatSelection[]>([]);
  /** Held before this visit. */
  readonly originalSelectedSeats = input<readonly SeatSelection[]>([]);
  readonly passengers = input<readonly Passenger[]>([]);
  readonly equipmentType = input<string | null>();

  readonly onSelectSeat = output<SeatTap>();
  /** The rows between the wings, from front to back. */
  readonly rowsOnWing = output<readonly number[]>();

  protected readonly layout = computed(() => {
    const data = this.data();
    return data && layOutGrid(data.seatMap);
  });

  protected readonly cells = computed(() => {
    const seating = {
      passengers: this.passengers(),
      selectedSeats: this.selectedSeats(),
      originalSelectedSeats: this.originalSelectedSeats(),
      displayOnly: this.displayOnly(),
    };
    return (this.layout()?.units ?? []).map((unit) => {
      const status = statusOf(unit, seating);
      const price = `$${this.priceOf(unit)}`;
      return {
        unit,
        status,
        area: `${unit.y} / ${unit.x} / auto / span 2`,
        text: status === 'available' ? price : getPassengerInitials(unit, seating),
        details: `${getUnitSeatType(unit)}, ${price}`,
      };
    });
  });

  private priceOf({ group }: SeatMapUnit) {
    const [fees, guest] = [this.data()?.fees, this.passengerSelected()];
    return fees && guest ? getPassengerGroupFee({ fees }, guest.passengerKey, group) : 0;
  }

  protected selectSeat(unit: SeatMapUnit) {
    const [data, guest] = [this.data(), this.passengerSelected()];
    if (!data || !guest || this.displayOnly()) return;
    const { seatmapReference, departureStation, arrivalStation } = data.seatMap;
    this.onSelectSeat.emit({
      passengerKey: guest.passengerKey,
      name: guest.name,
      seatmapReference,
      departureStation,
      arrivalStation,
      unit: { ...unit, selected: true, price: this.priceOf(unit), seatClass: getUnitSeatClass(unit) },
    });
  }
}
