import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PaymentService } from '../purchase/payment-service';
import { StationDisplayV3 } from './station-display-v3';

/** The trip that is being paid for, at a glance. */
@Component({
  selector: 'booking-mobile-payment-ticket-summary',
  imports: [StationDisplayV3],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (trip(); as shown) {
      <section class="card">
        <div class="flex items-baseline justify-between gap-3">
          <h2 class="text-base leading-6">Trip Summary</h2>
          <p class="text-[13px] leading-5 text-muted">{{ shown.kind }}</p>
        </div>
        <hr class="my-2.5 border-line" />
        <shared-station-display-v3>
          <ng-container ngProjectAs="[left-side]">
            <p class="truncate font-heading text-[17px] leading-6 font-semibold text-ink-navy">{{ shown.origin }}</p>
            <p class="truncate text-[13px] leading-5 text-muted">{{ shown.guests }}</p>
          </ng-container>
          <ng-container ngProjectAs="[right-side]">
            <p class="truncate font-heading text-[17px] leading-6 font-semibold text-ink-navy">{{ shown.destination }}</p>
            <p class="truncate text-[13px] leading-5 text-muted" [innerHTML]="tripFares()"></p>
          </ng-container>
        </shared-station-display-v3>
      </section>
    }
  `,
})
export class PaymentTicketSummary {
  private readonly payment = inject(PaymentService);

  /** The fare of each journey, with line breaks between them. */
  readonly tripFares = input('');

  protected readonly trip = computed(() => {
    const { journeys = [] } = this.payment.booking() ?? {};
    const [first] = journeys;
    if (!first) return null;
    const nameOf = (code: string) => this.payment.stationInformation()[code]?.locationName ?? code;
    const count = this.payment.passengerCount();
    return {
      kind: journeys.length === 1 ? 'One Way' : 'Roundtrip',
      origin: nameOf(first.designator.origin),
      destination: nameOf(first.designator.destination),
      guests: `${count} ${count === 1 ? 'Guest' : 'Guests'}`,
    };
  });
}
