import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { CheckCircleSolid } from '../../ui/icons/check-circle-solid';
import type { LineStop } from './alternate-flight-display';

/** One flight with its times and stops. On the selection page, the whole card is a button. */
@Component({
  selector: 'shared-alternate-flight-card',
  imports: [CheckCircleSolid, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (selectable()) {
      <button
        type="button"
        class="card relative block w-full border-3 text-start"
        [class]="isSelected() ? 'border-primary' : 'border-transparent'"
        [attr.aria-pressed]="isSelected()"
        (click)="handleSelectFlight.emit()"
      >
        <ng-container [ngTemplateOutlet]="flight" />
        @if (isSelected()) {
          <shared-check-circle-solid class="absolute -top-2.5 -right-2 size-7 rounded-full bg-white text-primary" />
        }
      </button>
    } @else {
      <div class="card border" [class]="isSelected() ? 'border-primary' : 'border-line'"><ng-container [ngTemplateOutlet]="flight" /></div>
    }

    <ng-template #flight>
      <span class="flex flex-wrap items-center gap-x-2 text-sm text-muted">
        <span class="font-semibold text-ink-navy">{{ flightNumbers() }}</span>
        <span class="size-1 rounded-full bg-current" aria-hidden="true"></span>
        <span>{{ duration() }}</span>
        @if (isRedEye()) {
          <span class="ms-auto font-semibold text-warning">Next Day +1</span>
        }
      </span>
      <span class="my-1 flex justify-between font-heading text-xl font-semibold text-ink-navy">
        <span>{{ departureTime() }}</span>
        <span class="sr-only">to</span>
        <span>{{ arrivalTime() }}</span>
      </span>
      <span class="flex items-center gap-2 text-sm" [class.pb-5]="hasStops()">
        @for (stop of lineBreakdown(); track $index) {
          <span class="relative">
            {{ stop.primary }}
            @if (stop.secondary) {
              <span class="absolute top-full left-1/2 -translate-x-1/2 text-xs whitespace-nowrap text-muted">{{ stop.secondary }}</span>
            }
          </span>
          @if (!$last) {
            <span class="flex-1 border-t border-dashed border-primary" aria-hidden="true"></span>
          }
        }
      </span>
    </ng-template>
  `,
})
export class AlternateFlightCard {
  readonly flightNumbers = input.required<string>();
  readonly duration = input.required<string>();
  readonly departureTime = input.required<string>();
  readonly arrivalTime = input.required<string>();
  readonly isRedEye = input.required<boolean>();
  readonly hasStops = input.required<boolean>();
  readonly isSelected = input.required<boolean>();
  readonly selectable = input.required<boolean>();
  readonly lineBreakdown = input.required<readonly LineStop[]>();

  readonly handleSelectFlight = output();
}
