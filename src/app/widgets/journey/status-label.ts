import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';

const titles: Readonly<Partial<Record<FlightStatus, string>>> = {
  [FlightStatus.Cancelled]: 'Canceled',
  [FlightStatus.Change]: 'Schedule Change',
  [FlightStatus.Delayed]: 'Delayed',
  [FlightStatus.Early]: 'Early',
  [FlightStatus.Past]: 'Past Flight',
};

/** The titles of these end in a colon if all the lines after them have the same label. */
const listed: readonly FlightStatus[] = [FlightStatus.Change, FlightStatus.Delayed, FlightStatus.Early];

const good = ['#F5FFEE', '#3A7414'] as const;
const late = ['#FFF9E4', '#8E6D02'] as const;
const looks: Readonly<Partial<Record<FlightStatus, readonly [ground: string, text: string]>>> = {
  [FlightStatus.OnTime]: good,
  [FlightStatus.InProgress]: good,
  [FlightStatus.Early]: ['#EFF6FF', '#1D4ED8'],
  [FlightStatus.Delayed]: late,
  [FlightStatus.Change]: late,
  [FlightStatus.Cancelled]: ['#FFE8E8', '#AC0000'],
  [FlightStatus.Past]: ['#F4F4F4', '#6B6B6B'],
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
        [class.shadow-card]="!noShadow()"
        [style.background]="look()[0]"
        [style.color]="look()[1]"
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
  protected readonly pack = computed(() => {
    const pack = this.statusPack();
    return pack && pack.status !== FlightStatus.Unknown ? pack : undefined;
  });
  protected readonly look = computed(() => looks[this.pack()?.status ?? FlightStatus.OnTime] ?? good);

  private readonly sayTheSame = computed(() => {
    const { statuses = [] } = this.pack() ?? {};
    return !!statuses.length && statuses.every(({ statusLabel }) => statusLabel === statuses[0]?.statusLabel);
  });

  protected readonly title = computed(() => {
    const { status = FlightStatus.OnTime, description } = this.pack() ?? {};
    if (status === FlightStatus.InProgress) return description ? '' : 'In Progress';
    return `${titles[status] ?? 'On Time'}${listed.includes(status) && this.sayTheSame() ? ':' : ''}`;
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
