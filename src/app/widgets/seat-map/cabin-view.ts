import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Passenger } from '../../core/model/booking/booking';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import { mediaQuery } from '../../platform/device/media-query';
import { PlaneBody } from './plane/plane-body';
import { Wing } from './plane/wing';
import { SeatMapExit } from './seat-map-exit';
import type { ShownSeatMap } from './seat-map-seatmap';
import { SeatMapSeatmap } from './seat-map-seatmap';

/**
 * A flight's seats inside a drawing of the plane, or on a plain card if the screen is too narrow for it. Only one of the two is created,
 * because both would contain the same ids.
 */
@Component({
  selector: 'app-cabin-view',
  imports: [NgTemplateOutlet, PlaneBody, SeatMapExit, SeatMapSeatmap, Wing],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <ng-template #seats>
      <shared-seat-map-seatmap
        [data]="data()"
        [passengerSelected]="passengerSelected()"
        [displayOnly]="displayOnly()"
        [selectedSeats]="selectedSeats()"
        [originalSelectedSeats]="originalSelectedSeats()"
        [passengers]="passengers()"
        [equipmentType]="equipmentType()"
        (onSelectSeat)="onSelectSeat.emit($event)"
      >
        @if (isDrawn()) {
          <shared-left-wing left-wing [equipment]="equipmentType()" />
        }
        @if (isDrawn()) {
          <shared-right-wing right-wing [equipment]="equipmentType()" />
        }
      </shared-seat-map-seatmap>
    </ng-template>
    <ng-template #doors>
      <div class="flex justify-between"><shared-seat-map-exit direction="left" /><shared-seat-map-exit direction="right" /></div>
    </ng-template>

    @if (isDrawn()) {
      <shared-plane-body isMobile [equipment]="equipmentType()"><ng-container [ngTemplateOutlet]="seats" /></shared-plane-body>
    } @else {
      <div class="bg-white px-3 py-2.5" [class]="inCard() ? '' : 'rounded-t-[48px] shadow-card'">
        <div class="px-6"><ng-container [ngTemplateOutlet]="doors" /></div>
        <ng-container [ngTemplateOutlet]="seats" />
        <div class="mt-2"><ng-container [ngTemplateOutlet]="doors" /></div>
      </div>
    }
  `,
})
export class CabinView {
  readonly data = input.required<ShownSeatMap | null | undefined>();
  /** The guest who is choosing a seat. */
  readonly passengerSelected = input<Passenger | null>();
  readonly displayOnly = input(false, { transform: booleanAttribute });
  readonly selectedSeats = input<readonly SeatSelection[]>([]);
  /** The guests' seats before this visit. */
  readonly originalSelectedSeats = input<readonly SeatSelection[]>([]);
  readonly passengers = input<readonly Passenger[]>([]);
  readonly equipmentType = input<string | null>();
  /** Whether the seat map is inside a card, which leaves less room for it. */
  readonly inCard = input(false, { transform: booleanAttribute });

  readonly onSelectSeat = output<SeatTap>();

  private readonly isWide = mediaQuery('(width >= 401px)');
  private readonly isWideForCard = mediaQuery('(width >= 421px)');
  protected readonly isDrawn = computed(() => (this.inCard() ? this.isWideForCard() : this.isWide()));
}
