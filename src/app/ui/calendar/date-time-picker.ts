import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import { dateOf } from '../../core/model/time/calendar-day';
import { formatDateTime } from '../../core/model/time/station-time';
import { ButtonsSecondary } from '../buttons/buttons-secondary';
import { FormSelect } from '../select/form-select';
import { Calendar } from './calendar';

dayjs.extend(utc);

const MINUTE_FORMAT = 'YYYY-MM-DDTHH:mm';
const HALF_HOUR = 30;
const timeOf = (moment: string) => moment.slice(11, 16);

const halfHours = Array.from({ length: 48 }, (_, i) => `${String(Math.floor(i / 2)).padStart(2, '0')}:${i % 2 ? '30' : '00'}`);

/** The first full or half hour after a moment. Calculated in UTC, so that the device's daylight saving time can't shift it. */
function halfHourAfter(moment: string) {
  const date = dayjs.utc(moment);
  return date
    .startOf('hour')
    .add((Math.floor(date.minute() / HALF_HOUR) + 1) * HALF_HOUR, 'minute')
    .format(MINUTE_FORMAT);
}

let count = 0;

/** Lets the traveller pick a day and a full or half hour in a place's local time. Moments are "YYYY-MM-DDTHH:mm:ss" without a time zone. */
@Component({
  selector: 'ui-date-time-picker',
  imports: [ButtonsSecondary, Calendar, FormSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <ui-calendar [value]="[day()]" [min]="first()" [max]="last()" (dayPicked)="choose($event, time())" />
    <div class="mt-3 flex items-center gap-3">
      <shared-form-select class="flex-1" label="Time" [for]="id">
        <select #select [id]="id" (change)="choose(day(), select.value)">
          @for (option of times(); track option.time) {
            <option [value]="option.time" [selected]="option.time === time()" [disabled]="option.isPast">{{ option.text }}</option>
          }
        </select>
      </shared-form-select>
      <button type="button" sharedButtonsSecondary size="lg" class="min-w-24" (click)="choose(day(), time()); done.emit()">Done</button>
    </div>
  `,
})
export class DateTimePicker {
  readonly value = input.required<string>();
  /** Only moments after this one can be picked. */
  readonly after = input.required<string>();

  /** Emits every change at once, so that the choice counts even if the traveller moves on without pressing "Done". */
  readonly picked = output<string>();
  readonly done = output();

  private readonly earliest = computed(() => halfHourAfter(this.after()));
  /** The initial choice: the given value, or the nearest moment that can be picked. */
  private readonly start = computed(() => {
    const value = this.value().slice(0, MINUTE_FORMAT.length);
    const onTheHalfHour = halfHours.includes(timeOf(value)) ? value : halfHourAfter(value);
    return onTheHalfHour < this.earliest() ? this.earliest() : onTheHalfHour;
  });
  protected readonly day = linkedSignal(() => dateOf(this.start()));
  protected readonly time = linkedSignal(() => timeOf(this.start()));

  protected readonly first = computed(() => dateOf(this.earliest()));
  protected readonly last = computed(() => dayjs.utc(this.start()).add(1, 'year').format(ISO_DATE_FORMAT));
  protected readonly times = computed(() =>
    halfHours.map((time) => ({
      time,
      text: formatDateTime(`${this.day()}T${time}`, 'h:mm A'),
      isPast: `${this.day()}T${time}` < this.earliest(),
    })),
  );

  protected readonly id = `time-${count++}`;

  protected choose(day: string, time: string) {
    const moment = [`${day}T${time}`, this.earliest()].sort().at(-1)!;
    this.day.set(dateOf(moment));
    this.time.set(timeOf(moment));
    this.picked.emit(`${moment}:00`);
  }
}
