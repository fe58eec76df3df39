import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { countInfants } from '../../core/model/booking/booking-predicates';
import { guestCountText } from '../../core/model/booking/guest-count-text';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import type { StationInformationMap } from '../../core/model/resources';
import { MobileJourneyCardInfo } from '../../flight-status/flight-details/mobile-journey-card-info';
import { OutboundIcon } from '../../ui/icons/outbound-icon';
import { FormatDateTimePipe } from '../../widgets/journey/journey-pipes';

/** Lap infants have no seat of their own. */
const SEATED: readonly string[] = [PAXTypes.ADT, PAXTypes.ADC, PAXTypes.CHD];

/** A journey that has just been booked. */
@Component({
  selector: 'shared-success-journey-card',
  imports: [FormatDateTimePipe, MobileJourneyCardInfo, OutboundIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <div class="flex items-center gap-3 border-b large-letters:flex-wrap border-line pb-3">
      <span class="flex size-10 shrink-0 items-center justify-center rounded-xl bg-tint text-primary">
        <shared-outbound-icon class="size-6" [class.-scale-x-100]="journeyIndex() > 0" />
      </span>
      <div class="flex-1">
        <h2 class="whitespace-nowrap text-[1.0625rem] leading-[1.375rem]">
          {{ journey().designator.origin }} to {{ journey().designator.destination }}
        </h2>
        <p class="text-xs tracking-wider text-muted uppercase">{{ journey().designator.departure | formatDateTime: 'MMMM D, YYYY' }}</p>
      </div>
      <p class="text-end text-[0.8125rem] text-muted">{{ guests() }}</p>
    </div>
    <booking-mobile-journey-card-info
      class="mt-3 block"
      infoType="detailed"
      hideBoardingTime
      [journey]="journey()"
      [useStatusInfo]="!!flightStatusResult()"
      [flightStatusResult]="flightStatusResult()"
      [stationInformation]="stationInformation()"
    />
  `,
})
export class SuccessJourneyCard {
  readonly journey = input.required<Journey>();
  readonly journeyIndex = input.required<number>();
  readonly booking = input.required<Booking>();
  /** The card shows the scheduled times until the live status is known. */
  readonly flightStatusResult = input<KnownStatus>();
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly guests = computed(() => {
    const { passengers } = this.booking();
    const seated = passengers.filter(({ value }) => SEATED.includes(value.passengerTypeCode ?? ''));
    return guestCountText(seated.length, countInfants(passengers));
  });
}
