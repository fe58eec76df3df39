import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { StatusLook } from './status-look';
import { STATUS_LOOKS } from './status-look';

const titles: Readonly<Record<FlightStatus, string>> = {
  [FlightStatus.OnTime]: 'On Time',
  [FlightStatus.Early]: 'Early',
  [FlightStatus.Delayed]: 'Delayed',
  [FlightStatus.Change]: 'Schedule Change',
  [FlightStatus.Cancelled]: 'Canceled',
  [FlightStatus.InProgress]: 'In Progress',
  [FlightStatus.Past]: 'Past Flight',
  [FlightStatus.Unknown]: '',
};

/** The titles of these end in a colon if all the lines after them have the same label. */
const listed: readonly FlightStatus[] = [FlightStatus.Change, FlightStatus.Delayed, FlightStatus.Early];

/** Here an early flight is blue and one under way is green; elsewhere it's the other way round. */
const looks: Readonly<Record<FlightStatus, StatusLook>> = {
  ...STATUS_LOOKS,
  [FlightStatus.Early]: STATUS_LOOKS[FlightStatus.InProgress],
  [FlightStatus.InProgress]: STATUS_LOOKS[FlightStatus.OnTime],
};

/** On a phone, a long delay message is split into two lines after the station. */
const LONG_DESCRIPTION = 30;
const BREAK_AFTER = 14;

/** A flight's status in a coloured band. */
@Component({
  selector: 'shared-status-label',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (pack(); as pack) {
      <div
        class="flex flex-wrap items-center justify-center rounded-lg px-3 py-1.5 text-sm"
        [class]="[looks[pack.status].backgroundColor, looks[pack.status].textColor]"
        [class.shadow-card]="!noShadow()"
      >
        @if (pack.description) {
          <span class="font-semibold"
            >{{ pack.description }}
            @if (pack.status !== inProgress) {
              <span>&ngsp;•&nbsp;</span>
            }
          </span>
        }
        @if (title()) {
          <span class="font-semibold"
            >{{ title() }}
            @if (pack.statuses.length) {
              <span>&nbsp;</span>
            }
          </span>
        }
        @if (lines().length) {
          <span class="flex flex-col">
            @for (line of lines(); track $index) {
              <span [class.max-sm:max-w-[175px]]="line.rest">
                {{ line.label }}{{ line.start }}
                @if (line.rest) {
                  <br class="sm:hidden" />{{ line.rest }}
                }
              </span>
            }
          </span>
        }
      </div>
    }
  `,
})
export class StatusLabel {
  readonly statusPack = input.required<StatusPack | undefined>();
  readonly noShadow = input(false, { transform: booleanAttribute });

  protected readonly inProgress = FlightStatus.InProgress;
  protected readonly looks = looks;
  protected readonly pack = computed(() => {
    const pack = this.statusPack();
    return pack && pack.status !== FlightStatus.Unknown ? pack : undefined;
  });

  private readonly sayTheSame = computed(() => {
    const { statuses = [] } = this.pack() ?? {};
    return !!statuses.length && statuses.every(({ statusLabel }) => statusLabel === statuses[0]?.statusLabel);
  });

  protected readonly title = computed(() => {
    const { status = FlightStatus.Unknown, description } = this.pack() ?? {};
    if (status === FlightStatus.InProgress && description) return '';
    return `${titles[status]}${listed.includes(status) && this.sayTheSame() ? ':' : ''}`;
  });

  protected readonly lines = computed(() => {
    const { status, statuses = [] } = this.pack() ?? {};
    return statuses.map(({ statusLabel, statusDescription: text }) => {
      const breaks = status === FlightStatus.Delayed && text.length > LONG_DESCRIPTION;
      return {
        label: this.sayTheSame() ? '' : `${statusLabel}\u00a0`,
        start: breaks ? text.slice(0, BREAK_AFTER) : text,
        rest: breaks ? text.slice(BREAK_AFTER) : '',
      };
    });
  });
}
