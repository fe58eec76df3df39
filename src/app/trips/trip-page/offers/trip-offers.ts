import { ChangeDetectionStrategy, Component, computed, effect, inject, input } from '@angular/core';
import { ViewEvents } from '../../../core/analytics/views/view-events';
import { CarRentalOffers } from '../car/car-rental-offers';
import { EditTrip } from '../edit-trip';
import { ManageTripService } from '../manage-trip-service';
import { getDisplayedPromotionSet, promotionItems } from './displayed-promotions';
import { OfferCardsService } from './offer-cards-service';
import { RentACarOfferCard } from './rent-a-car-offer-card';
import { SharedOfferCard } from './shared-offer-card';

/** What can be added to the trip, card by card, beside its flights or below them. */
@Component({
  selector: 'app-trip-offers',
  imports: [RentACarOfferCard, SharedOfferCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3', role: 'complementary', 'aria-label': 'For your trip' },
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

  /** The part of the trip that is shown. Its own tab offers the cars by itself. */
  readonly tab = input<string>();

  protected readonly isCarOffered = computed(
    () => this.tab() !== 'car-rental' && this.cars.canRentACar() && !this.manage.trip()?.activeCarOnBooking,
  );
  protected readonly browseCars = () => this.edit.editBookingExtras(0);

  constructor() {
    const events = inject(ViewEvents);
    // Only what is seen is told of, and a page that doesn't show runs no effects.
    effect(() => {
      const [booking, journey] = [this.manage.trip()?.booking, this.offers.promotionJourney()?.journey];
      if (!booking || !journey || this.offers.offerCardsLoading() || this.cars.carRentalsLoading()) return;
      const promotions = getDisplayedPromotionSet(this.offers.offerCards(), this.cars.canRentACar());
      events.sendViewPromotionEvent(booking, this.offers.listSource(), promotionItems(promotions, booking, journey), journey);
    });
  }
}
