import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import type { StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { FlightStatusBadge } from './flight-status-badge';
import { STATUS_LOOKS, statusLook } from './status-look';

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

/** In the box, an early flight is blue, because its new times are news that one has to act on. */
const earlyBox = { ...STATUS_LOOKS[FlightStatus.InProgress], icon: STATUS_LOOKS[FlightStatus.Early].icon };

/** A flight's status: a badge if there is nothing more to say, otherwise a box that also tells what it means and what one can do. */
@Component({
  selector: 'shared-status-label',
  imports: [FlightStatusBadge, NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (pack()) {
      @if (hasContent() || lines().length || meaning() || advice()) {
        @let look = boxLook();
        <div
          class="flex gap-2.5 rounded-xl px-4 py-3 text-sm leading-5"
          [class]="[look.backgroundColor, look.textColor]"
          [class.shadow-card]="!noShadow()"
        >
          <ng-icon class="mt-0.5 flex-none" size="20px" [svg]="look.icon" />
          <div class="min-w-0">
            <p class="font-heading text-base leading-6 font-semibold">{{ title() }}</p>
            @for (line of lines(); track $index) {
              <p>{{ line }}</p>
            }
            @if (meaning()) {
              <p>{{ meaning() }}</p>
            }
            @if (advice()) {
              <p class="mt-1 text-ink">{{ advice() }}</p>
            }
            <ng-content />
          </div>
        </div>
      } @else {
        <shared-flight-status-badge [badgeInfo]="{ text: title(), ...badgeLook() }" />
      }
    }
  `,
})
export class StatusLabel {
  readonly statusPack = input.required<StatusPack | undefined>();
  readonly noShadow = input(false, { transform: booleanAttribute });
  /** By how much the flight misses its schedule, such as "45 minutes". */
  readonly extent = input('');
  /** What the status means for the guests. */
  readonly meaning = input('');
  /** What the guests can do about it. */
  readonly advice = input('');
  /** Whether the page has more to say, at the end of the box. */
  readonly hasContent = input(false, { transform: booleanAttribute });

  protected readonly pack = computed(() => {
    const pack = this.statusPack();
    return pack && pack.status !== FlightStatus.Unknown ? pack : undefined;
  });

  protected readonly badgeLook = computed(() => statusLook(this.pack()));
  protected readonly boxLook = computed(() => (this.pack()?.status === FlightStatus.Early ? earlyBox : this.badgeLook()));

  private readonly sayTheSame = computed(() => {
    const { statuses = [] } = this.pack() ?? {};
    return !!statuses.length && statuses.every(({ statusLabel }) => statusLabel === statuses[0]?.statusLabel);
  });

  protected readonly title = computed(() => {
    const { status = FlightStatus.Unknown, description } = this.pack() ?? {};
    if (status === FlightStatus.InProgress && description) return description;
    const isFollowed = !!this.extent() || (listed.includes(status) && this.sayTheSame());
    const title = `${titles[status]}${isFollowed ? ':' : ''} ${this.extent()}`.trim();
    return description ? `${description} • ${title}` : title;
  });

  protected readonly lines = computed(() =>
    (this.pack()?.statuses ?? []).map(({ statusLabel, statusDescription }) =>
      this.sayTheSame() ? statusDescription : `${statusLabel} ${statusDescription}`,
    ),
  );
}
