import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { counted } from '../../core/model/wording';
import { PaymentService } from '../purchase/payment-service';
import { StationDisplayV3 } from './station-display-v3';

/** The trip that is being paid for, at a glance. */
@Component({
  selector: 'booking-mobile-payment-ticket-summary',
  imports: [StationDisplayV3],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (trip(); as shown) {
      <section>
        <div class="mb-1.5 flex items-baseline justify-between gap-3 text-muted">
          <h2 class="font-sans text-[0.6875rem] leading-4 font-semibold tracking-wide text-muted uppercase">Trip Summary</h2>
          <p class="text-[0.8125rem] leading-4.5">{{ shown.kind }}</p>
        </div>
        <shared-station-display-v3>
          <ng-container ngProjectAs="[left-side]">
            <p class="truncate large-letters:whitespace-normal font-heading text-base leading-5.5 font-semibold text-ink-navy">
              {{ shown.origin }}
            </p>
            <p class="text-[0.8125rem] leading-4.5 text-muted">{{ shown.guests }}</p>
          </ng-container>
          <ng-container ngProjectAs="[right-side]">
            <p class="truncate large-letters:whitespace-normal font-heading text-base leading-5.5 font-semibold text-ink-navy">
              {{ shown.destination }}
            </p>
            <p class="truncate large-letters:whitespace-normal text-[0.8125rem] leading-4.5 text-muted" [innerHTML]="tripFares()"></p>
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
    const [guests, infants] = [this.payment.passengerCount(), this.payment.infantCount()];
    const nameOf = (code: string) => this.payment.stationInformation()[code]?.locationName ?? code;
    return {
      kind: journeys.length === 1 ? 'One Way' : 'Roundtrip',
      origin: nameOf(first.designator.origin),
      destination: nameOf(first.designator.destination),
      guests: counted(guests, 'Guest') + (infants ? `, ${counted(infants, 'Lap Infant')}` : ''),
    };
  });
}
