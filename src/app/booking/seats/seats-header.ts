import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FareTypePipe } from '../../core/model/flights/fare-type-pipe';
import { StoreService } from '../../core/state/store-service';
import { FormatDateTimePipe } from '../../widgets/journey/journey-pipes';
import { buildFlightLines } from './flight-lines';

/** Summarises the trip whose seats are being chosen, with a line for each direction. Shown on the sky background. */
@Component({
  selector: 'shared-seats-header',
  imports: [FareTypePipe, FormatDateTimePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm text-white' },
  template: `
    @for (line of flightLines(); track $index) {
      <p>
        {{ line.origin }} - {{ line.destination }}: {{ line.departure | formatDateTime: 'MMM DD' }}
        @if (showsPrices() && line.bundleAndFareCost >= 0) {
          <span class="mx-1 opacity-50" aria-hidden="true">|</span>
          {{ line.bundleCode | fareTypePipe }} \${{ line.bundleAndFareCost }}
        }
      </p>
    }
  `,
})
export class SeatsHeader {
  private readonly booking = toSignal(inject(StoreService).bookingNullable$);

  protected readonly flightLines = computed(() => buildFlightLines(this.booking()));
  /** Dollars alone would be misleading if the trip is paid with points. */
  protected readonly showsPrices = computed(() => this.booking()?.breakdown?.pointsBalanceDue === 0);
}
