/*
 * Shows seats and cabins built from made-up seat maps. Both choosable cabins share one passenger
 * switch and one list of chosen seats, so a choice in one is passed to the other as well. A tap
 * goes through `select`, which replaces the list, and the new list flows back into the cabins. The
 * read-only cabin takes no part in this.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { aSeatMap } from '../../../testing/seat-maps';
import type { Passenger } from '../../core/model/booking/booking';
import { unitsOfSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import { UnitAvailability } from '../../core/seats/unit-codes';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { CabinView } from '../../widgets/seat-map/cabin-view';
import { PlaneBody } from '../../widgets/seat-map/plane/plane-body';
import { SeatMapSeat } from '../../widgets/seat-map/seat-map-seat';
import { SeatMapSeatmap } from '../../widgets/seat-map/seat-map-seatmap';
import { Sample } from './sample';

/**
 * First class has four columns in a row and the other two classes have five. The cabins below
 * spread these objects and add only the number of rows.
 */
const firstClass = { columns: [1, 4, 8, 11], price: 129, marks: ['BUSINESS'] };
const legroom = { columns: [1, 3, 7, 9, 11], price: 39, marks: ['PREMIUM'] };
const standard = { columns: [1, 3, 7, 9, 11], price: 19 };
const passengers: Passenger[] = [
  { passengerKey: 'maya', name: { first: 'Maya', last: 'Kim' } },
  { passengerKey: 'guest', name: { first: 'Adult', last: 'Guest' } },
];
/**
 * Derived from the passengers, so that the keys in the seat maps match those the cabins get.
 */
const passengerKeys = passengers.map(({ passengerKey }) => passengerKey);

/** One seat in each row is taken. */
const taken = Object.fromEntries(
  Array.from({ length: 28 }, (_, i) => [`${i + 1}${'ACDEF'.charAt((i * 3) % 5)}`, UnitAvailability.Reserved]),
);

/** Cabins for choosing a seat, and each state of a seat. */
@Component({
  selector: 'app-seat-map-section',
  imports: [ButtonsSecondary, CabinView, PlaneBody, Sample, SeatMapSeat, SeatMapSeatmap],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Available, selected, for the current guest, unavailable, read-only, reserved">
      @for (unit of kinds; track unit.unitKey) {
        <div class="mb-2 grid max-w-[360px] grid-cols-6">
          <shared-seat-map-seat [unit]="unit">$45</shared-seat-map-seat>
          <shared-seat-map-seat [unit]="unit" status="selected">MK</shared-seat-map-seat>
          <shared-seat-map-seat [unit]="unit" status="selected" class="current">LK</shared-seat-map-seat>
          <shared-seat-map-seat [unit]="unit" status="unavailable" />
          <shared-seat-map-seat [unit]="unit" status="display-only" />
          <shared-seat-map-seat [unit]="unit" status="reserved-for-pnr">MK</shared-seat-map-seat>
        </div>
      }
    </app-sample>
    <app-sample name="A cabin with three classes">
      <button type="button" sharedButtonsSecondary size="lg" class="mb-3" (click)="isFirst.set(!isFirst())">
        For {{ isFirst() ? 'the Second Guest' : 'Maya' }}
      </button>
      <app-cabin-view
        class="-mx-4 overflow-x-clip"
        [data]="a220"
        equipmentType="223"
        [passengers]="passengers"
        [passengerSelected]="current()"
        [selectedSeats]="seats()"
        (onSelectSeat)="select($event)"
      />
    </app-sample>
    <app-sample name="The largest cabin, drawn when asked for">
      <button type="button" sharedButtonsSecondary size="lg" class="mb-3" (click)="isLargestShown.set(!isLargestShown())">
        Draw 140 Seats
      </button>
      @if (isLargestShown()) {
        <app-cabin-view
          class="-mx-4 overflow-x-clip"
          [data]="largest"
          equipmentType="223"
          [passengers]="passengers"
          [passengerSelected]="current()"
          [selectedSeats]="seats()"
          (onSelectSeat)="select($event)"
        />
      }
    </app-sample>
    <app-sample name="Read-only, without prices">
      <shared-plane-body class="-mx-4 overflow-x-clip pb-[300px]" isMobile displayOnly equipment="E90">
        <shared-seat-map-seatmap [data]="{ seatMap: e190.seatMap }" displayOnly equipmentType="E90" />
      </shared-plane-body>
    </app-sample>
    <app-sample name="Without a seat map"><shared-seat-map-seatmap [data]="null" /></app-sample>
  `,
})
export class SeatMapSection {
  /**
   * Has 3, 9 and 16 rows, 28 together, which is also the number of rows that `taken` covers. The
   * reserved letter moves on by three places in 'ACDEF' from row to row: A in row 1, E in row 2, C
   * in row 3, and A again in row 6. Changing the number of rows means changing the length in
   * `taken` too.
   */
  protected readonly a220 = aSeatMap({
    rows: [
      { count: 3, ...firstClass },
      { count: 9, ...legroom },
      { count: 16, ...standard },
    ],
    exitRow: 12,
    wings: [9, 17],
    availability: taken,
    passengerKeys,
  });
  /**
   * 9 and 19 rows of five seats make 140, the number on the button that draws it. That label is
   * plain text and has to be changed by hand.
   */
  protected readonly largest = aSeatMap({
    rows: [
      { count: 9, ...legroom },
      { count: 19, ...standard },
    ],
    exitRow: 12,
    wings: [9, 17],
    availability: taken,
    passengerKeys,
  });
  /**
   * `columns` comes after the spread and so replaces the five columns with four, while price and
   * marks stay. This makes 14 rows of four, or 56 seats. No passenger keys are given, since nobody
   * chooses a seat here.
   */
  protected readonly e190 = aSeatMap({
    rows: [
      { count: 4, ...legroom, columns: [1, 3, 7, 9] },
      { count: 10, ...standard, columns: [1, 3, 7, 9] },
    ],
    exitRow: 8,
    wings: [6, 10],
    availability: taken,
  });
  /**
   * Takes one seat from each class: row 20 is standard, row 5 has legroom and row 1 is first
   * class. The `!` hides a failed lookup, so a designator that is no longer in the map would
   * surface only when the template reads `unit.unitKey`.
   */
  protected readonly kinds = ['20A', '5A', '1A'].map((seat) =>
    unitsOfSeatMap(this.a220.seatMap).find(({ designator }) => designator === seat)!,
  );

  protected readonly passengers = passengers;
  protected readonly isFirst = signal(true);
  /**
   * Maya while `isFirst` is true, otherwise the guest. The button names the passenger that a press
   * switches to, not the current one.
   */
  protected readonly current = computed(() => passengers[this.isFirst() ? 0 : 1]!);
  /**
   * The cabin isn't created until this is true, which spares the page 140 seats at the start.
   * Hiding it destroys it again, but the chosen seats survive in `seats`.
   */
  protected readonly isLargestShown = signal(false);
  protected readonly seats = signal<readonly SeatSelection[]>([]);

  /**
   * Keeps one seat for each passenger and one passenger for each seat. With Maya on 5A and the
   * guest on 6A, a tap on 6A for Maya drops both entries and adds Maya on 6A, which leaves the
   * guest without a seat. Tapping one's own seat again removes and adds the same choice, so it
   * stays selected. The update returns a new array, which is how the signal notices the change.
   */
  protected select(tap: SeatTap) {
    this.seats.update((seats) => [
      ...seats.filter(({ passengerKey, unit }) => passengerKey !== tap.passengerKey && unit.unitKey !== tap.unit.unitKey),
      { ...tap, segmentKey: 'segment', seatMapIndex: 0 },
    ]);
  }
}
