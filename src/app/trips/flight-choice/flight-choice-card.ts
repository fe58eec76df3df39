import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Journey } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../core/model/resources';
import { MobileJourneyCardInfo } from '../../flight-status/flight-details/mobile-journey-card-info';
import { CheckMarkIcon } from '../../ui/icons/check-mark-icon';
import { FormatDateTimePipe } from '../../widgets/journey/journey-pipes';
import { StatusLabel } from '../../widgets/journey/status-label';

/** One flight of a trip that can be selected for a change, a cancellation or a refund. */
@Component({
  selector: 'app-flight-choice-card',
  imports: [CheckMarkIcon, FormatDateTimePipe, MobileJourneyCardInfo, StatusLabel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block overflow-hidden p-0!' },
  template: `
    @let designator = journey().designator;
    <button
      type="button"
      class="flex w-full items-center gap-3 px-4 py-3 text-start"
      [class.bg-tint]="selected()"
      [disabled]="!!refusal()"
      [attr.aria-pressed]="selected()"
      (click)="toggled.emit()"
    >
      <span
        class="grid size-7 shrink-0 place-items-center rounded-lg border-2"
        [class]="selected() ? 'border-primary bg-primary text-white' : refusal() ? 'border-line bg-gone' : 'border-field bg-white'"
        aria-hidden="true"
      >
        @if (selected()) {
          <shared-check-mark-icon color="currentColor" [width]="20" [height]="20" />
        }
      </span>
      <span>
        <b class="block font-heading text-[1.0625rem] leading-6 font-semibold text-ink-navy">Flight to {{ designator.destination }}</b>
        <span class="text-sm text-muted">{{ designator.departure | formatDateTime: 'MMM D, YYYY' }}</span>
      </span>
    </button>
    @if (refusal(); as text) {
      <p class="border-t border-line px-4 py-3 text-sm">{{ text }}</p>
    }
    <div class="border-t border-line p-4">
      @if (showStatus() && statusPack(); as pack) {
        <shared-status-label class="mb-3 block" [statusPack]="pack" />
      }
      <booking-mobile-journey-card-info
        infoType="detailed"
        useStatusInfo
        hideGateInfo
        hideBoardingTime
        hideBundle
        [journey]="journey()"
        [flightStatusResult]="flightStatusResult()"
        [stationInformation]="stationInformation()"
      />
    </div>
  `,
})
export class FlightChoiceCard {
  readonly journey = input.required<Journey>();
  readonly flightStatusResult = input<FlightStatusResult>();
  readonly stationInformation = input.required<StationInformationMap>();
  readonly selected = input(false);
  /** Why the flight can't be selected. */
  readonly refusal = input('');
  /** Whether to show that the airline has cancelled or changed the flight. */
  readonly showStatus = input(false);

  readonly toggled = output();

  protected readonly statusPack = computed(() => this.flightStatusResult()?.statusPacks[this.journey().journeyKey]);
}
