/*
 * Lays out a `StopRecord` whose texts are already formatted, so the template just chooses what to
 * show. A cancelled stop dims the whole card and drops the scheduled time, terminal and gate,
 * whatever the inputs ask for. The record leaves a day's text empty where no day needs to be
 * named.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { DIMMED } from './dimmed';
import type { StopRecord } from './stop-record';

/** Shows one station of a flight, with its time, terminal and gate. */
@Component({
  selector: 'app-stop-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block', '[class]': 'stop().cancelled ? dimmed : ""' },
  template: `
    @let record = stop();
    <p class="text-sm text-muted">
      <b class="font-semibold text-primary-dark">{{ label() }}</b>
      @if (subtext()) {
        {{ subtext() }}
      }
    </p>
    <div class="mt-1 flex items-start justify-between gap-4">
      <div class="min-w-0">
        <p class="font-heading text-xl font-semibold text-ink-navy">{{ record.cityText }}</p>
        <p class="text-sm text-muted">{{ record.airportText }}</p>
      </div>
      <div class="shrink-0 text-right">
        <p class="text-sm text-muted">{{ record.timeLabel }} {{ record.redEyeDate }}</p>
        <p class="font-heading text-xl font-semibold text-ink-navy">{{ record.updatedTime }}</p>
        @if (!record.cancelled) {
          <p class="text-sm text-muted">Scheduled: {{ record.scheduledTime }}</p>
          @if (record.scheduledDate) {
            <p class="text-xs text-muted">{{ record.scheduledDate }}</p>
          }
        }
      </div>
    </div>
    @if (showTerminalAndGate() && !record.cancelled) {
      <dl class="mt-3 flex gap-8 border-t border-line pt-3">
        @if (record.terminal) {
          <div>
            <dt>Terminal</dt>
            <dd>{{ record.terminal }}</dd>
          </div>
        }
        <div>
          <dt>Gate</dt>
          <dd>{{ record.gate }}</dd>
        </div>
      </dl>
    }
  `,
  styles: `
    dt {
      font-size: 0.875rem;
      color: var(--color-muted);
    }

    dd {
      font-weight: 600;
      color: var(--color-ink-navy);
    }
  `,
})
export class StopCard {
  readonly label = input.required<string>();
  /**
   * An empty text keeps the first line to the label alone.
   */
  readonly subtext = input('');
  readonly stop = input.required<StopRecord>();
  /**
   * With `booleanAttribute`, a parent can switch this on by the bare attribute name, without a
   * value.
   */
  readonly showTerminalAndGate = input(false, { transform: booleanAttribute });

  /**
   * A template reads members of its class, not imported constants, so the host binding needs this
   * field. The class it adds joins the fixed `card block` instead of replacing them.
   */
  protected readonly dimmed = DIMMED;
}
