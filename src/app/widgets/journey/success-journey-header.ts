import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { countInfants } from '../../core/model/booking/booking-predicates';
import { FormatDateTimePipe } from './journey-pipes';

/** The header of a journey after its booking was changed, with the departure date and the number of guests. */
@Component({
  selector: 'shared-success-journey-header',
  imports: [FormatDateTimePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-start justify-between gap-4 bg-tint px-4 py-3' },
  template: `
    <div>
      <p class="font-heading text-lg font-bold text-primary-dark">{{ label() }}</p>
      <p class="text-sm tracking-wider text-muted uppercase">{{ journey().designator.departure | formatDateTime: 'MMMM D, YYYY' }}</p>
    </div>
    <div class="text-right">
      <p class="font-semibold text-primary-dark">{{ guests() }}</p>
      @if (infants()) {
        <p class="text-sm text-muted">+ {{ infants() }} {{ infants() === 1 ? 'Infant' : 'Infants' }}</p>
      }
    </div>
  `,
})
export class SuccessJourneyHeader {
  readonly label = input.required<string>();
  readonly journey = input.required<Journey>();
  readonly booking = input.required<Booking>();

  protected readonly guests = computed(() => {
    const { length } = this.booking().passengers;
    return length > 1 ? `${length} Guests` : '1 Guest';
  });
  protected readonly infants = computed(() => countInfants(this.booking().passengers));
}
