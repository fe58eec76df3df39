import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import logo from '../../../../public/assets/images/tavro-light-transparent.svg' with { loader: 'dataurl' };
import { PlaneComponent } from '../../ui/icons/plane-component';
import { FormatDateTimePipe, FormatFlightNumberPipe } from '../../widgets/journey/journey-pipes';
import type { PassLeg } from '../saved-passes/boarding-pass';
import { BoardingPassCode } from './boarding-pass-code';
import type { BoardingPassInfo } from './boarding-pass-info';
import { nameOn } from './boarding-pass-info';

/** The airline's number for travellers known to the security check. */
const PRE_CHECK = 3;

/** One boarding pass: the details needed in the queue in large letters, and the code for the scanner. */
@Component({
  selector: 'shared-boarding-pass',
  imports: [BoardingPassCode, FormatDateTimePipe, FormatFlightNumberPipe, NgTemplateOutlet, PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './boarding-pass-card.html',
  styleUrl: './boarding-pass-card.css',
})
export class BoardingPassCard {
  readonly boardingPassInfo = input.required<BoardingPassInfo>();
  /** The layout for printing: both halves side by side, without the card's frame. */
  readonly printView = input(false, { transform: booleanAttribute });

  protected readonly logo = logo;
  protected readonly flight = computed(() => this.boardingPassInfo().pass.segments[0]!);
  protected readonly firstLeg = computed(() => this.flight().legs[0]);
  protected readonly hasPreCheck = computed(() => parseInt(this.firstLeg()?.bppr ?? '', 10) === PRE_CHECK);
  protected readonly name = computed(() => nameOn(this.boardingPassInfo()));
  protected readonly zone = computed(() => {
    const zone = this.firstLeg()?.boarding?.boardingZone;
    return String(zone) === '0' ? 'RIZAR' : zone;
  });
  /** One seat for the whole flight, or one for each leg. */
  protected readonly seats = computed(() => {
    const { legs } = this.flight();
    const single = this.boardingPassInfo().expandedSeats ? 'SEATS' : 'SEAT';
    return legs.map((leg) => ({
      label: legs.length > 1 ? `${leg.designator?.origin}-${leg.designator?.destination}` : single,
      seat: this.seatOf(leg),
    }));
  });

  private seatOf({ seat }: PassLeg) {
    const designator = seat?.designator ?? '0';
    const { expandedSeats } = this.boardingPassInfo();
    if (expandedSeats) return `${designator}, ${expandedSeats}`;
    return designator === '0' ? 'TBD' : designator;
  }
}
