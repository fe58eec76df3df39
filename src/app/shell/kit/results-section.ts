/*
 * Shows flight search results without a search: a strip of days, journey cards and the fares of
 * the first journey. One made-up availability feeds the journeys and the fares, so they fit
 * together. The loyalty type of AvailabilityHelperService reaches both the day strip and the fare
 * list, and changing it recalculates the fares. Two buttons open modals, one of them with fares
 * for replacing a flight.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { anAvailability } from '../../../testing/availability';
import { AvailabilityHelperService } from '../../booking/results/availability/availability-helper-service';
import { NewBookingDateCarousel } from '../../booking/results/day-strip/new-booking-date-carousel';
import { FareFamiliesModal } from '../../booking/results/fare-cards/fare-families-modal';
import { FareFamilyCardList } from '../../booking/results/fare-cards/fare-family-card-list';
import type { AvailableFare } from '../../booking/results/fares/available-fares';
import { createAvailableFares, setRelativeBundleAmounts } from '../../booking/results/fares/available-fares';
import { AvailabilityJourneyCard } from '../../booking/results/journey-card/availability-journey-card';
import { JourneyCardSkeleton } from '../../booking/results/journey-card/journey-card-skeleton';
import { BagPricingDisclaimer } from '../../booking/results/notices/bag-pricing-disclaimer';
import { TavroBirthdayModal } from '../../booking/results/notices/tavro-birthday-modal';
import { CardholderDiscountBanner } from '../../booking/results/points/cardholder-discount-banner';
import { LoyaltyToggle } from '../../booking/results/points/loyalty-toggle';
import { LoyaltyFilter } from '../../core/model/booking/request-codes';
import { journeysOf } from '../../core/model/flights/offered-journeys';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { SimpleCalendarIcon } from '../../ui/icons/simple-calendar-icon';
import { ModalService } from '../../ui/modal/modal-service';

/**
 * Takes times such as '07:05' and puts both ends on 11 June, so a leg can't cross midnight. The
 * UTC fields repeat the same clock time with a Z: 07:05 to 12:57 is 5 hours and 52 minutes by
 * either pair.
 */
const leg = (origin: string, destination: string, departure: string, arrival: string) => ({
  designator: { origin, destination, departure: `2030-06-11T${departure}:00`, arrival: `2030-06-11T${arrival}:00` },
  legInfo: { departureTimeUtc: `2030-06-11T${departure}:00Z`, arrivalTimeUtc: `2030-06-11T${arrival}:00Z`, equipmentType: '223' },
});
const bundles = { EZU: 0, BZU: 35, AZU: 110 };
/**
 * Spread first into each journey, so that a journey can replace single values, as the connecting
 * one does with a `noFlex` of 104. The 7900 points follow the same rate as the day strip, 100 for
 * each dollar of 79.
 */
const prices = { noFlex: 79, branded: 109, bundles, points: 7900 };

/** Search results: days, flights and the bundles of a flight. */
@Component({
  selector: 'app-results-section',
  imports: [
    AvailabilityJourneyCard,
    BagPricingDisclaimer,
    ButtonsSecondary,
    CardholderDiscountBanner,
    FareFamilyCardList,
    JourneyCardSkeleton,
    LoyaltyToggle,
    NewBookingDateCarousel,
    SimpleCalendarIcon,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: '-mx-4 -mb-4 flex flex-col gap-3 rounded-b-card bg-ground p-4' },
  template: `
    <shared-loyalty-toggle />
    <shared-availability-carousel-new-booking
      [lowFares]="days"
      [selectedDate]="day()"
      otherDate="2030-06-17"
      [loyaltyFareType]="search.loyaltyType()"
      (dateChanged)="day.set($event)"
    />
    <shared-availability-carousel-new-booking [selectedDate]="null" [otherDate]="null" isLoading />
    <shared-bag-pricing-disclaimer />
    <shared-cardholder-discount-banner showTitle />
    @for (journey of journeys; track journey.journeyKey) {
      <app-availability-journey [journey]="journey" [availability]="availability" />
    }
    <app-availability-journey-skeleton />
    <shared-fare-family-card-list hasA220Segment [availableFares]="fares()" [selectedFare]="chosen()" (fareSelected)="chosen.set($event)" />
    <button sharedButtonsSecondary size="lg" (click)="changeFlight()">Change Flight</button>
    <button sharedButtonsSecondary size="lg" (click)="findBirthdayFare()">
      <shared-simple-calendar-icon width="20" height="20" />Birthday Fare
    </button>
  `,
})
export class ResultsSection {
  protected readonly search = inject(AvailabilityHelperService);
  private readonly modals = inject(ModalService);

  /**
   * Has to be one of the dates in `days` for the strip to have a day to select. It is the third
   * one, and its price of 79 equals the lowest fare of the first journey.
   */
  protected readonly day = signal('2030-06-11');
  /**
   * Index 0 becomes 2030-06-09 and index 8 becomes 2030-06-17, the date that the template passes
   * as `otherDate`. A price of 0 stands for a day without flights: on 13 June `price && 9` gives 0
   * and `noFlights` is true, while the other days get 9 and false.
   */
  protected readonly days = [129, 98, 79, 114, 0, 88, 92, 104, 140].map((price, i) => ({
    date: `2030-06-${String(9 + i).padStart(2, '0')}`,
    price,
    pointsPrice: price * 100,
    taxesAndFees: 5.6,
    available: price && 9,
    noFlights: !price,
  }));

  /**
   * Three cases for the cards: a nonstop flight, a connection with 4 seats left that arrives on
   * the next day, and a flight with 0 seats. The order matters, because the fares and the change
   * modal take the first journey.
   */
  protected readonly availability = anAvailability([
    {
      ...prices,
      destination: 'SAN',
      departure: '2030-06-11T07:05:00',
      arrival: '2030-06-11T09:57:00',
      legs: [leg('BOS', 'SAN', '07:05', '12:57')],
    },
    {
      ...prices,
      noFlex: 104,
      isConnecting: true,
      seats: 4,
      destination: 'SAN',
      departure: '2030-06-11T12:40:00',
      arrival: '2030-06-12T00:50:00',
      legs: [leg('BOS', 'DEN', '12:40', '15:10'), leg('DEN', 'SAN', '16:00', '20:50')],
    },
    {
      ...prices,
      seats: 0,
      destination: 'SAN',
      departure: '2030-06-11T18:20:00',
      arrival: '2030-06-11T21:12:00',
      legs: [leg('BOS', 'SAN', '18:20', '23:12')],
    },
  ]);
  /**
   * Must stay below `availability`, because fields are initialized from top to bottom.
   */
  protected readonly journeys = journeysOf(this.availability);

  /**
   * Null until a fare is picked in the list, which then gets the choice back as its
   * `selectedFare`.
   */
  protected readonly chosen = signal<AvailableFare | null>(null);
  /**
   * Builds new fare objects on each recalculation, so `setRelativeBundleAmounts` works on a fresh
   * list and not on one it has been given before. The last result is kept until the loyalty type
   * changes.
   */
  protected readonly fares = computed(() => {
    const fares = createAvailableFares({ availability: this.availability, journey: this.journeys[0]!, guests: 1 });
    // With points only, the amounts stay as they were created; otherwise they go through the
    // second step.
    return this.search.loyaltyType() === LoyaltyFilter.PointsOnly ? fares : setRelativeBundleAmounts(fares);
  });

  /**
   * Opens the fares as they look when a booked flight is being replaced. `replaced` describes the
   * old fare, 120 with bundle EZU, and `slice` leaves at most two fares. The continue callback
   * does nothing, so going on in the modal changes nothing in this section.
   */
  protected async changeFlight() {
    const [journey] = this.journeys;
    const replaced = { departure: '', fareAmount: 120, bundleAmount: 0, bundleCode: 'EZU', allowFareOverride: false };
    const availableFares = createAvailableFares({ availability: this.availability, journey: journey!, guests: 1, replaced }).slice(0, 2);
    const componentProps = { availableFares, journey, isAdjustingJourney: true, fareFamilyContinue: () => undefined };
    const modal = await this.modals.createModalWithAnalyticsEvent({ component: FareFamiliesModal, componentProps });
    await modal.present();
  }

  /**
   * Needs no data from the results: the modal gets no properties, and the section doesn't wait for
   * an answer from it.
   */
  protected async findBirthdayFare() {
    const modal = await this.modals.createModalWithAnalyticsEvent({ component: TavroBirthdayModal, modalName: 'tavroBirthdayModal' });
    await modal.present();
  }
}
