/*
 * Converts a UTC deadline into local time and day for a warning callout. If an agent pays, the
 * text names no deadline, and `until` isn't computed because only the other branch reads it.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { SHORT_DATE_DISPLAY_FORMAT } from '../../core/config/date-formats';
import { Callout } from '../callout/callout';

// `dayjs.utc` exists only once the plugin is registered, so this has to run before `until` is
// first read.
dayjs.extend(utc);

/** Shows the deadline for paying a booking on hold, in the device's time zone. */
@Component({
  selector: 'app-hold-notice',
  imports: [Callout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-callout variant="warning">
      @if (isPaidByAgent()) {
        <p>Your booking is pending payment through your travel agent.</p>
      } @else {
        <p>
          To confirm your reservation, please complete payment by <strong>{{ until().time }}</strong> on <strong>{{ until().day }}</strong>.
        </p>
      }
    </shared-callout>
  `,
})
export class HoldNotice {
  readonly expiration = input.required<string>();
  /** A travel agency pays for the bookings that it has sold. */
  readonly isPaidByAgent = input(false, { transform: booleanAttribute });

  protected readonly until = computed(() => {
    // Text without a zone is read as UTC here, where plain `dayjs()` would take it for local time.
    // `local()` then changes the display, not the instant.
    const moment = dayjs.utc(this.expiration()).local();
    const time = moment.toDate().toLocaleTimeString('en-US', { hour: 'numeric', minute: '2-digit', timeZoneName: 'short' });
    return { time, day: moment.format(SHORT_DATE_DISPLAY_FORMAT) };
  });
}
