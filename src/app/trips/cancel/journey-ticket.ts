/*
 * Shows one flight of a change as a ticket that can be expanded. What the template shows is
 * derived from the inputs and from the payment service through computed signals, so it follows
 * when either changes. The expanded state is the only one the ticket holds itself, and a new
 * flight resets it.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { getFlightDurationFromJourney } from '../../core/flight-status/flight-durations';
import { getStopsAndZuvedIdovsFromJourney } from '../../core/flight-status/stop-count';
import type { Journey } from '../../core/model/booking/booking';
import type { StationInformationMap } from '../../core/model/resources';
import { StationDisplayV3 } from '../../payment/amounts/station-display-v3';
import { PaymentService } from '../../payment/purchase/payment-service';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { OutboundIcon } from '../../ui/icons/outbound-icon';
import { FormatDateTimePipe } from '../../widgets/journey/journey-pipes';
import { UiPrice } from '../../widgets/price/ui-price';
import { breakable } from './breakable';
import { infantTaxDifference } from './infant-tax-difference';

/** One flight of a change, with its price or refund. */
@Component({
  selector: 'app-journey-ticket',
  imports: [ChevronIcon, FormatDateTimePipe, OutboundIcon, StationDisplayV3, UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './journey-ticket.html',
})
export class JourneyTicket {
  private readonly payment = inject(PaymentService);

  readonly journey = input.required<Journey>();
  readonly journeyIndex = input.required<number>();
  /**
   * Negative for a refund, such as -120 for a cancelled flight.
   */
  readonly totalPrice = input(0);
  readonly totalPointsPrice = input(0);
  /**
   * The transform lets a bare attribute count as true, while the text "false" turns the price off.
   */
  readonly showPrice = input(true, { transform: booleanAttribute });
  readonly showDifference = input(false, { transform: booleanAttribute });
  readonly guestCount = input(1);
  readonly stationInformation = input.required<StationInformationMap>();

  /** Collapses when another flight is shown. */
  protected readonly expanded = linkedSignal({ source: this.journey, computation: () => false });
  protected readonly flightDuration = computed(() => getFlightDurationFromJourney(this.journey(), true));
  protected readonly stops = computed(() => getStopsAndZuvedIdovsFromJourney(this.journey(), true, true));
  protected readonly stations = computed(() => {
    const { origin, destination } = this.journey().designator;
    // A station without an entry in the map is shown by its code, so the ticket never lacks a
    // name.
    const nameOf = (code: string) => breakable(this.stationInformation()[code]?.locationName ?? code);
    return { origin: nameOf(origin), destination: nameOf(destination) };
  });
  protected readonly infantCount = this.payment.infantCount;
  /**
   * The service's signals are read inside this computation, so the total follows the booking. It
   * is 0 without lap infants; for a flight no longer in the booking the whole fee is negated, so
   * fees of 11.20 give -11.20.
   */
  protected readonly infantTaxesTotal = computed(() => infantTaxDifference(this.journey().journeyKey, this.payment));
}
