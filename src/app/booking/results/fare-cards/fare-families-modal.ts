/*
 * Shows a journey's summary and fare cards in a modal and hands the chosen fare back through a
 * callback. A press on a card stores its fare in `selectedFare`, which marks that card in the list
 * and enables the continue button. Continuing passes the stored fare to `fareFamilyContinue` and
 * then dismisses the modal, so closing it any other way reports nothing.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import type { StationInformationMap } from '../../../core/model/resources';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ModalController } from '../../../ui/modal/modal-controller';
import { ModalLayout } from '../../../ui/modal/modal-layout';
import { FlightChangeDisclaimer } from '../bundle-selection/flight-change-disclaimer';
import { BundlePromotion } from '../bundle-selection/promotion/bundle-promotion';
import type { AvailableFare } from '../fares/available-fares';
import { selectedFareOf, unavailableFare } from '../fares/available-fares';
import type { SelectedFare } from '../fares/selected-fare';
import { JourneySummary } from '../journey-card/journey-summary';
import { FareFamilyCardList } from './fare-family-card-list';

/** Lets the traveller choose a bundle for a flight that will replace a booked one. */
@Component({
  selector: 'app-fare-families',
  imports: [BundlePromotion, ButtonsPrimary, FareFamilyCardList, FlightChangeDisclaimer, JourneySummary, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout headerBottomPadding="16" borderRadius="24">
      <!-- Begins beside the close button, which is above it, and lets presses on that button through. -->
      <div header-content class="pointer-events-none mx-auto -mt-15 max-w-[640px] lg:max-w-[848px]">
        <h1 class="me-12 text-xl">{{ route() }}</h1>
        <app-journey-summary class="mt-2 font-sans font-normal" hideDetails [journey]="journey()" />
      </div>
      <shared-fare-family-card-list
        body-content
        class="mx-auto max-w-[672px] px-4 pt-8 pb-4 lg:max-w-[880px]"
        [availableFares]="fares()"
        [selectedFare]="selectedFare()"
        [isAdjustingJourney]="isAdjustingJourney()"
        (fareSelected)="bundleSelected($event)"
      />
      <shared-flight-change-disclaimer body-content class="mx-auto max-w-[672px] px-4 pb-6 lg:max-w-[880px]" isMobile />
      @if (!isAdjustingJourney()) {
        <app-bundle-promotion body-content class="mx-auto max-w-[672px] px-4 pb-6 lg:max-w-[880px]" />
      }
      <div footer-content class="border-t border-line bg-white px-4 py-3 text-center shadow-(--shadow-bar)">
        <button
          type="button"
          sharedButtonsPrimary
          id="ti-fare-families-continue-button"
          class="w-full max-w-[640px]"
          [disabled]="!selectedFare()"
          (click)="continue()"
        >
          Continue
        </button>
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class FareFamiliesModal {
  private readonly modals = inject(ModalController);

  readonly availableFares = input.required<readonly AvailableFare[]>();
  readonly journey = input.required<AvailabilityJourney>();
  /**
   * A function passed in as an input, not an output. It must be bound, since `continue` calls it
   * without a check.
   */
  readonly fareFamilyContinue = input.required<(fare: SelectedFare) => void>();
  readonly isAdjustingJourney = input(false, { transform: booleanAttribute });
  readonly stationInformation = input<StationInformationMap>({});

  /**
   * Null until a card is pressed, which keeps the continue button disabled; no fare is chosen in
   * advance.
   */
  protected readonly selectedFare = signal<SelectedFare | null>(null);
  protected readonly route = computed(() => {
    const { origin, destination } = this.journey().designator;
    // A station that is missing from the map is shown by its code. If only JFK is known, as New
    // York, a flight to BOS reads "New York to BOS".
    return [origin, destination].map((code) => this.stationInformation()[code]?.locationName ?? code).join(' to ');
  });
  /** Shows a card that says Qirest isn't available if the aircraft doesn't have it. */
  protected readonly fares = computed(() => {
    const fares = this.availableFares();
    // Exactly two fares get the extra card, at the end of a new array. Its empty fare key makes
    // the card disabled. An empty list stays empty.
    return fares.length === 2 ? [...fares, unavailableFare(this.journey().journeyKey, BundleCode.QIREST)] : fares;
  });

  protected bundleSelected(fare: AvailableFare) {
    // Keeps just the fields of a `SelectedFare`. Pressing another card replaces the earlier
    // choice.
    this.selectedFare.set(selectedFareOf(fare));
  }

  protected async continue() {
    const fare = this.selectedFare();
    if (!fare) return;
    this.fareFamilyContinue()(fare);
    // Comes after the callback, so the choice has been handed over before the modal goes away. If
    // the callback throws, the modal stays open.
    await this.modals.dismiss();
  }
}
