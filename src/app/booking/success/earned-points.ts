import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Skeleton } from '../../ui/skeleton/skeleton';

/** The points that a member earns with the trip. */
@Component({
  selector: 'app-earned-points',
  imports: [DecimalPipe, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-center text-sm text-balance empty:hidden' },
  template: `
    @if (points() === undefined || points()) {
      You will earn
      @if (points() === undefined) {
        <app-skeleton class="inline-block! align-middle" width="30px" height="12px" label="Loading your points" />
        <b class="font-heading font-semibold text-primary-dark">TavroPoints</b>
      } @else {
        <b class="font-heading font-semibold whitespace-nowrap text-primary-dark">{{ points() | number }} TavroPoints</b>
      }
      with this booking.
    }
  `,
})
export class EarnedPoints {
  /** Undefined while loading; null if unknown. Nothing is said about 0 points. */
  readonly points = input<number | null>();
}
