import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { counted } from '../../core/model/wording';
import { PlaneComponent } from '../../ui/icons/plane-component';
import { PaymentService } from '../purchase/payment-service';

/** The trip that is being paid for, at a glance. */
@Component({
  selector: 'booking-mobile-payment-ticket-summary',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (trip(); as shown) {
      <section>
        <div
          class="flex flex-wrap items-baseline justify-between gap-x-3 text-[0.6875rem] leading-4 font-semibold tracking-wide text-muted uppercase"
        >
          <h2 class="font-sans font-semibold text-muted">Trip Summary</h2>
          <p>{{ shown.kind }}</p>
        </div>
        <p class="mt-1 flex flex-wrap items-center gap-x-1.5 font-heading text-base leading-5.5 font-semibold text-ink-navy">
          {{ shown.origin }} <shared-plane class="size-4 text-primary" role="img" aria-label="to" /> {{ shown.destination }}
        </p>
        <p class="text-[0.8125rem] leading-4.5 text-muted">
          {{ shown.guests }}
          @if (tripFares()) {
            · <span class="[&_br]:hidden" [innerHTML]="tripFares()"></span>
          }
        </p>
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
