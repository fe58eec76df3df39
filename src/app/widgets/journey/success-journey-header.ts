/*
 * Renders a journey's label, departure date and passenger counts in two columns. The gone input
 * switches the look: it mutes the label and the guest count, strikes the date through, drops the
 * tinted background and adds the badge. Both counts are computed from the booking input, so they
 * follow when the page passes another booking.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { countInfants } from '../../core/model/booking/booking-predicates';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { FlightStatusBadge } from './flight-status-badge';
import { FormatDateTimePipe } from './journey-pipes';
import { STATUS_LOOKS } from './status-look';

/** The header of a journey after its booking was changed, with the departure date and the number of guests. */
@Component({
  selector: 'shared-success-journey-header',
  imports: [FlightStatusBadge, FormatDateTimePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-start justify-between gap-4 px-4 py-3', '[class.bg-tint]': '!gone()' },
  template: `
    <div>
      <p [class]="gone() ? 'text-sm text-muted' : 'font-heading text-lg font-bold text-primary-dark'">{{ label() }}</p>
      <p class="text-sm tracking-wider text-muted uppercase" [class]="gone() ? 'font-semibold line-through' : ''">
        {{ journey().designator.departure | formatDateTime: 'MMMM D, YYYY' }}
      </p>
    </div>
    <div class="text-right">
      @if (gone()) {
        <shared-flight-status-badge [badgeInfo]="canceled" />
      }
      <p [class]="gone() ? 'text-sm text-muted' : 'font-semibold text-primary-dark'">{{ guests() }}</p>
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
  /** Whether the journey was cancelled. */
  readonly gone = input(false, { transform: booleanAttribute });

  /**
   * The look is spread after the text, so a text property in that look would win over this one.
   */
  protected readonly canceled = { text: 'Canceled', ...STATUS_LOOKS[FlightStatus.Cancelled] };

  /**
   * A length of 3 gives "3 Guests". Lengths of 1 and 0 both give "1 Guest".
   */
  protected readonly guests = computed(() => {
    const { length } = this.booking().passengers;
    return length > 1 ? `${length} Guests` : '1 Guest';
  });
  /**
   * Zero is falsy, so the template leaves the line out. One gives "+ 1 Infant", two give "+ 2
   * Infants".
   */
  protected readonly infants = computed(() => countInfants(this.booking().passengers));
}
