import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Passenger } from '../../core/model/booking/booking';
import { SeatType } from '../../core/seats/seat-class';
import type { SeatMap } from '../../core/seats/seat-map';
import { unitsOfSeatMap } from '../../core/seats/seat-map';
import { UnitType } from '../../core/seats/unit-codes';
import { bundleTypeByUnit } from './bundle-type-by-unit';
import { getPassengerInitials } from './cell-state';
import { SeatMapAvatarIcon } from './seat-map-avatar-icon';

const kinds = [
  { look: 'qira', name: SeatType.Standard },
  { look: 'qirer', name: SeatType.ExtraLegroom },
  { look: 'qirest', name: SeatType.FirstClass },
] as const;

/** Explains the looks of the seats. Screen readers don't need it, because each seat describes itself in words. */
@Component({
  selector: 'app-seat-legend',
  imports: [SeatMapAvatarIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
  template: `
    @for (kind of kinds(); track kind.look) {
      <span class="entry"><span class="sample" [class]="kind.look">$</span>{{ kind.name }}</span>
    }
    <span class="entry"
      ><span class="sample selected">{{ initials() }}</span
      >Selected</span
    >
    <span class="entry"
      ><span class="sample unavailable"><shared-seat-map-avatar-icon width="12" height="14" /></span>Unavailable</span
    >
  `,
  styleUrl: './seat-legend.css',
})
export class SeatLegend {
  readonly seatMap = input.required<SeatMap>();
  readonly passengers = input.required<readonly Passenger[]>();

  /** The first guest's, as an example of a selected seat. */
  protected readonly initials = computed(() => {
    const [guest] = this.passengers();
    return guest && getPassengerInitials(guest, this.passengers());
  });
  protected readonly kinds = computed(() => {
    const seats = unitsOfSeatMap(this.seatMap()).filter(({ type }) => type === UnitType.NormalSeat);
    const looks = new Set(seats.map(bundleTypeByUnit));
    return kinds.filter(({ look }) => looks.has(look));
  });
}
