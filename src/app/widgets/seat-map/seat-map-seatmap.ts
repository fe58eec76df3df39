import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Passenger } from '../../core/model/booking/booking';
import { EquipmentType } from '../../core/model/flights/equipment';
import { SeatType } from '../../core/seats/seat-class';
import type { SeatMapUnit, SeatMapWithFees } from '../../core/seats/seat-map';
import { sumSeatMapGroupFees } from '../../core/seats/seat-map';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import { ExclamationCircleIcon } from '../../ui/icons/exclamation-circle-icon';
import { inSlices } from '../../ui/in-slices';
import type { SeatStatus } from './cell-state';
import { canPick, describeSeat } from './cell-state';
import { findNextSeat, isArrow } from './grid-keys';
import { layOutGrid } from './grid-layout';
import { SeatMapExit } from './seat-map-exit';
import { SeatMapKeyCode } from './seat-map-key-code';
import { SeatMapSeat } from './seat-map-seat';

/** A seat map. It has no prices if nobody is choosing a seat. */
export type ShownSeatMap = Pick<SeatMapWithFees, 'seatMap'> & Partial<Pick<SeatMapWithFees, 'fees'>>;

const PRESSES: readonly string[] = [SeatMapKeyCode.SPACE, SeatMapKeyCode.ENTER];

/** The cabin of one flight, where a guest picks a seat. It reports every pick; the page decides whether it is allowed. */
@Component({
  selector: 'shared-seat-map-seatmap',
  imports: [ExclamationCircleIcon, SeatMapExit, SeatMapSeat],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './seat-map-seatmap.html',
  styleUrl: './seat-map-seatmap.css',
})
export class SeatMapSeatmap {
  readonly data = input.required<ShownSeatMap | null | undefined>();
  /** The guest who is choosing a seat. */
  readonly passengerSelected = input<Passenger | null>();
  readonly displayOnly = input(false, { transform: booleanAttribute });
  /** The guests' seats on all flights. */
  readonly selectedSeats = input<readonly SeatSelection[]>([]);
  /** The guests' seats before this visit. */
  readonly originalSelectedSeats = input<readonly SeatSelection[]>([]);
  readonly passengers = input<readonly Passenger[]>([]);
  readonly equipmentType = input<string | null>();

  readonly onSelectSeat = output<SeatTap>();

  protected readonly SeatType = SeatType;
  protected readonly layout = computed(() => {
    const data = this.data();
    return data && layOutGrid(data.seatMap);
  });

  /** The prices for the guest who is choosing, by fee group. */
  private readonly prices = computed(() => {
    const guest = this.passengerSelected()?.passengerKey;
    const groups = this.data()?.fees?.find(({ value }) => value.passengerKey === guest)?.value.groups ?? [];
    return new Map(groups.map(({ value }) => [value.group, sumSeatMapGroupFees(value)]));
  });

  /** The size of the icons on the seats. The A220 has five seats in a row, so they are smaller. */
  protected readonly size = computed(() => (this.equipmentType() === EquipmentType.A220 ? 'sm' : 'md'));
  protected readonly cells = computed(() => {
    const prices = this.prices();
    const onThisFlight = ({ seatmapReference }: SeatSelection) => seatmapReference === this.data()?.seatMap.seatmapReference;
    const seating = {
      passengers: this.passengers(),
      selectedSeats: this.selectedSeats().filter(onThisFlight),
      originalSelectedSeats: this.originalSelectedSeats().filter(onThisFlight),
      displayOnly: this.displayOnly(),
      familyRows: this.layout()?.familyRows,
    };
    return (this.layout()?.seats ?? []).flatMap((unit) => {
      const seat = describeSeat(unit, prices.get(unit.group) ?? 0, seating);
      if (!seat) return [];
      const isCurrent = seat.status === 'selected' && seat.holder?.passengerKey === this.passengerSelected()?.passengerKey;
      return [{ ...seat, unit, isCurrent, area: `${unit.y} / ${unit.x} / auto / span 2` }];
    });
  });

  /** The only seat at which Tab stops: the guest's own one, or else the first free one. */
  protected readonly tabStop = computed(() => {
    const seats = this.cells().filter(({ status }) => canPick(status));
    const seat = seats.find(({ isCurrent }) => isCurrent) ?? seats.find(({ status }) => status === 'available') ?? seats[0];
    return seat?.unit;
  });

  /** The seats are drawn a few at a time. The row numbers reserve the space for the others. */
  protected readonly drawnCells = inSlices(this.cells, 32);

  protected selectSeat({ unit, status }: { unit: SeatMapUnit; status: SeatStatus }) {
    const [data, guest] = [this.data(), this.passengerSelected()];
    if (!data || !guest || !canPick(status)) return;
    const { seatmapReference, departureStation, arrivalStation } = data.seatMap;
    const { passengerKey, name } = guest;
    this.onSelectSeat.emit({ passengerKey, name, seatmapReference, departureStation, arrivalStation, unit });
  }

  protected handleKeyDown(event: KeyboardEvent) {
    const grid = event.currentTarget as HTMLElement;
    const seat = event.target as HTMLElement;
    const [, x, y] = /^gridIndex_(\d+):(\d+)$/.exec(seat.id) ?? [];
    if (!x || !y || event.altKey || event.ctrlKey || event.metaKey) return;
    // Moves the focus to the edge of the map before the browser handles Tab, so that Tab doesn't stop at every seat.
    if (event.code === 'Tab') [...grid.querySelectorAll<HTMLElement>('.edge')].at(event.shiftKey ? 0 : -1)?.focus({ preventScroll: true });
    else if (isArrow(event.code)) {
      event.preventDefault();
      const places = this.cells().map(({ unit, status }) => ({ x: unit.x, y: unit.y, canFocus: canPick(status) }));
      const next = findNextSeat(event.code, { x: Number(x), y: Number(y) }, places);
      // Searches only this map, because a page in the background may contain the same ids.
      if (next) grid.querySelector<HTMLElement>(`[id="gridIndex_${next.x}:${next.y}"]`)?.focus();
    } else if (PRESSES.includes(event.code)) {
      event.preventDefault();
      if (!event.repeat) seat.click();
    }
  }
}
