/*
 * Lists the offers for the open trip, with two placeholders while they load and a car rental card
 * at the end when one applies. The cards, their loading state and the journey they belong to come
 * from `OfferCardsService`; the car card depends on the selected tab, `CarRentalOffers` and the
 * trip. An effect reads the same services to report the promotions once loading is over.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input } from '@angular/core';
import { ViewEvents } from '../../../core/analytics/views/view-events';
import { CarRentalOffers } from '../car/car-rental-offers';
import { EditTrip } from '../edit-trip';
import { ManageTripService } from '../manage-trip-service';
import { getDisplayedPromotionSet, promotionItems } from './displayed-promotions';
import { OfferCardsService } from './offer-cards-service';
import { RentACarOfferCard } from './rent-a-car-offer-card';
import { SharedOfferCard } from './shared-offer-card';

/** The extras that can be added to the trip, on a card beside or below its flights. */
@Component({
  selector: 'app-trip-offers',
  imports: [RentACarOfferCard, SharedOfferCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block divide-y divide-line py-0! empty:hidden', role: 'complementary', 'aria-label': 'For your trip' },
  template: `
    @if (offers.offerCardsLoading()) {
      <shared-offer-card loader />
      <shared-offer-card loader />
    } @else {
      @for (card of offers.offerCards(); track $index) {
        <shared-offer-card [offerCard]="card" />
      }
      @if (isCarOffered()) {
        <shared-rent-a-car-offer-card trackLabel="mytrips_sidebarpromocard_rentalcar" [rentCarAction]="browseCars" />
      }
    }
  `,
})
export class TripOffers {
  protected readonly offers = inject(OfferCardsService);
  private readonly cars = inject(CarRentalOffers);
  private readonly manage = inject(ManageTripService);
  private readonly edit = inject(EditTrip);

  /** The selected tab of the trip's page. The one for cars has its own offers. */
  readonly tab = input<string>();

  /**
   * Needs a loaded trip state only for its last condition: while there is no trip, the optional
   * chain gives undefined and that condition holds.
   */
  protected readonly isCarOffered = computed(
    () => this.tab() !== 'car-rental' && this.cars.canRentACar() && !this.manage.trip()?.activeCarOnBooking,
  );
  /**
   * An arrow function, because it is passed to the card as a value and called from there, where a
   * method would lose its `this`.
   */
  protected readonly browseCars = () => this.edit.editBookingExtras();

  constructor() {
    const events = inject(ViewEvents);
    // Reports the promotions that are visible. Effects don't run while the page is hidden.
    effect(() => {
      const [booking, journey] = [this.manage.trip()?.booking, this.offers.promotionJourney()?.journey];
      // Waits for both sources, so that a half-filled list isn't reported. The signals read up to
      // this point are tracked, so the effect runs again when loading ends.
      if (!booking || !journey || this.offers.offerCardsLoading() || this.cars.carRentalsLoading()) return;
      const promotions = getDisplayedPromotionSet(this.offers.offerCards(), this.cars.canRentACar());
      events.sendViewPromotionEvent(booking, this.offers.listSource(), promotionItems(promotions, booking, journey), journey);
    });
  }
}
