/*
 * Renders the flight part of a trip's page from the trip signal that ManageTripService holds: the
 * confirmation codes, a card for each journey and the receipt actions. Until that signal has a
 * trip, the tab stays empty. The cards are then read back through a view query, so that each card
 * can be told whether one above it already has a main button.
 */
import { ChangeDetectionStrategy, Component, inject, viewChildren } from '@angular/core';
import { ConfirmationCode } from '../confirmation-code';
import { ManageTripService } from '../manage-trip-service';
import { ReceiptActions } from '../receipt/receipt-actions';
import { FlightCard } from './flight-card';

/** The trip's codes, its flights and its receipt. */
@Component({
  selector: 'shared-manage-trip-flight-tab',
  imports: [ConfirmationCode, FlightCard, ReceiptActions],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  template: `
    @if (trip(); as trip) {
      <section class="card flex flex-col py-1.5! sm:flex-row sm:gap-4" aria-label="Confirmation">
        @if (trip.isExternalPnrBooking) {
          <app-confirmation-code
            label="Partner Confirmation:"
            copyLabel="Copy partner confirmation code"
            copied="Partner confirmation code copied"
            trackLabel="managetrip_copy_partner_pnr"
            [code]="trip.originalPnr.toUpperCase()"
          />
          <span class="hidden self-center text-line sm:block" aria-hidden="true">|</span>
        }
        <app-confirmation-code
          copyLabel="Copy reservation confirmation code"
          copied="Reservation confirmation code copied"
          trackLabel="managetrip_copy_pnr"
          [label]="trip.isExternalPnrBooking ? 'Tavro Confirmation:' : 'Flight Confirmation:'"
          [code]="trip.recordLocator"
        />
      </section>
      @for (journey of trip.booking.journeys; track journey.journeyKey) {
        <shared-manage-trip-flight-details-card
          role="region"
          tabindex="-1"
          [id]="'mtfdc' + journey.journeyKey"
          [attr.aria-label]="'Flight to ' + journey.designator.destination"
          [journeyIndex]="$index"
          [isAfterMainButton]="hasMainButtonBefore($index)"
        />
      }
      <app-receipt-actions />
    }
  `,
})
export class FlightTab {
  protected readonly trip = inject(ManageTripService).trip;
  /**
   * The query follows the template's order, which is that of the journeys, so a card's position
   * here equals its journeyIndex.
   */
  private readonly cards = viewChildren(FlightCard);

  /**
   * Only the cards above are asked: index 2 looks at cards 0 and 1, and index 0 gets an empty
   * slice and thus false. So the answer for a card depends neither on its own button nor on later
   * ones.
   */
  protected hasMainButtonBefore(index: number) {
    return this.cards()
      .slice(0, index)
      .some((card) => card.mainButton());
  }
}
