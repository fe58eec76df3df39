import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { EquipmentType } from '../../core/model/flights/equipment';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import { SeatMapSeatIcon } from '../../ui/icons/seat-map-seat-icon';
import { bundleTypeByUnit } from './bundle-type-by-unit';
import type { SeatStatus } from './cell-state';
import { canPick } from './cell-state';
import { SeatMapAvatarIcon } from './seat-map-avatar-icon';

/** A seat on a seat map. Its content is shown on the seat, unless the seat is taken. */
@Component({
  selector: 'shared-seat-map-seat',
  imports: [SeatMapAvatarIcon, SeatMapSeatIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      role="checkbox"
      [id]="'gridIndex_' + unit().x + ':' + unit().y"
      [class]="look()"
      [tabIndex]="isTabStop() && !isFixed() ? 0 : -1"
      [attr.aria-checked]="status() === 'selected'"
      [attr.aria-disabled]="isFixed() || null"
      [attr.aria-label]="label()"
      (click)="selected.emit(unit())"
    >
      @switch (status()) {
        @case ('unavailable') {
          <shared-seat-map-avatar-icon [width]="size() === 'sm' ? 18 : 22" [height]="size() === 'sm' ? 20 : 24" color="#8a94a1" />
        }
        @case ('display-only') {
          <shared-seat-map-seat-icon fill="currentColor" [width]="size() === 'sm' ? 18 : 22" [height]="size() === 'sm' ? 20 : 24" />
        }
        @default {
          <ng-content />
        }
      }
    </button>
  `,
  styleUrl: './seat-map-seat.css',
})
export class SeatMapSeat {
  readonly unit = input.required<SeatMapUnit>();
  readonly equipmentType = input<string | null | undefined>(EquipmentType.A220);
  readonly size = input<'md' | 'sm'>('md');
  readonly status = input<SeatStatus>('available');
  /** The text that screen readers add to the seat's name. */
  readonly details = input('');
  readonly isTabStop = input(true);

  readonly selected = output<SeatMapUnit>();

  protected readonly isFixed = computed(() => !canPick(this.status()));
  // A single string for all classes, because a cabin has so many seats that each binding counts.
  protected readonly look = computed(() => {
    const aircraft = this.equipmentType() === EquipmentType.A220 ? 'a220' : 'e195';
    const disabled = this.isFixed() ? 'disabled-seat' : '';
    return `seat-container ${this.size()} ${this.status()} ${bundleTypeByUnit(this.unit())} ${aircraft} ${disabled}`;
  });
  protected readonly label = computed(() => {
    const isExitRowSeat = this.unit().properties.some(({ code, value }) => /exit/i.test(code) && value.toLowerCase() === 'true');
    const seat = `${isExitRowSeat ? 'Exit Row Seat' : 'Seat'} ${this.unit().designator ?? ''}`;
    const name = this.status() === 'unavailable' ? `${seat} is unavailable` : seat;
    return this.details() ? `${name}, ${this.details()}` : name;
  });
}
