/*
 * Shows the result of a finished flight change: the confirmation with the payments, the new
 * flights, the rental car and a way to the trip. The trip's data comes from confirmedTrip, while
 * the page's own copy of the change decides which flights are new and whether the note about
 * extras appears. The template moves from a placeholder to the flight cards or a load failure, and
 * shows a separate notice if there is no trip at all. When the traveller leaves, the stored total
 * is removed and the shared change is ended.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { ConfirmationHero } from '../../../booking/success/confirmation-hero';
import { MobileJourneyCardInfo } from '../../../flight-status/flight-details/mobile-journey-card-info';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { CarRentalSummary } from '../../../travel-commerce/cars/booked/car-rental-summary';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { LoadFailure } from '../../../ui/page/load-failure';
import { pageVisits } from '../../../ui/page/page-visits';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { Sky } from '../../../ui/sky/sky';
import { SuccessJourneyHeader } from '../../../widgets/journey/success-journey-header';
import { confirmedTrip } from '../../finished-change/confirmed-trip';
import { NoChange } from '../../finished-change/no-change';
import { AdjustJourneyService } from '../adjust-journey-service';
import { ExchangeGuestExtrasConfirmation } from './exchange-guest-extras-confirmation';

/** Confirms a flight change and shows the new flights. */
@Component({
  selector: 'app-adjust-journey-success',
  imports: [
    ButtonsPrimary,
    CarRentalSummary,
    ConfirmationHero,
    ExchangeGuestExtrasConfirmation,
    IonContent,
    LoadFailure,
    MobileJourneyCardInfo,
    NoChange,
    Skeleton,
    Sky,
    SuccessJourneyHeader,
    TopNavbar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky class="lg:hidden!"><booking-mobile-top-navbar showLogo /></app-sky>
        @if (changed.trip(); as trip) {
          <shared-confirmation-hero
            isEdit
            [newBookingFlow]="false"
            [hidesPicture]="showExchangeConfirmation()"
            [recordLocator]="trip.recordLocator"
            [paid]="changed.paid()"
          />
        }
        <div class="page-column flex flex-col gap-4 pt-4!">
          @if (showExchangeConfirmation()) {
            <shared-exchange-guest-extras-confirmation />
          }
          @if (changed.booking(); as booking) {
            @for (journey of newJourneys(); track journey.journeyKey) {
              <section class="card overflow-hidden p-0!" [attr.aria-label]="'New flight to ' + journey.designator.destination">
                <shared-success-journey-header label="Departing On" [journey]="journey" [booking]="booking" />
                <booking-mobile-journey-card-info
                  class="block p-4"
                  infoType="detailed"
                  hideBoardingTime
                  [journey]="journey"
                  [useStatusInfo]="!!changed.statusOf(journey)"
                  [flightStatusResult]="changed.statusOf(journey)"
                  [stationInformation]="changed.stationInformation()"
                />
              </section>
            }
          } @else if (changed.load.state() === 'failed') {
            <app-load-failure text="Your flight has been changed. We couldn't load your trip." (again)="changed.load.again()" />
          } @else if (changed.trip()) {
            <app-skeleton class="rounded-card!" height="340px" label="Loading your trip" />
          }
          @if (changed.car(); as car) {
            <shared-car-rental-summary [car]="car" />
          }
          @if (changed.trip()) {
            <button type="button" sharedButtonsPrimary class="w-full" (click)="goToMyTrips()">Go to My Trips</button>
          } @else {
            <app-no-change (toMyTrips)="goToMyTrips()" />
          }
        </div>
      </div>
    </ion-content>
  `,
})
export class AdjustJourneySuccessPage {
  private readonly adjust = inject(AdjustJourneyService);
  private readonly storage = inject(StorageService);

  /** A copy, because leaving the page ends the change. */
  private readonly change = signal(this.adjust.adjustJourneyConfig());
  /**
   * Also hides the picture in the confirmation, where the note about the guests' extras takes its
   * place. Without a change it is false.
   */
  protected readonly showExchangeConfirmation = computed(() => !!this.change()?.isExchange);
  /**
   * Whenever confirmedTrip runs this callback, the change is copied again, and the computed values
   * that depend on it follow.
   */
  protected readonly changed = confirmedTrip(() => this.change.set(this.adjust.adjustJourneyConfig()));

  /** If the new flights aren't known, the whole trip is shown. */
  protected readonly newJourneys = computed(() => {
    // Until the booking is there, the list is empty and the template shows its other branches.
    const { journeys = [] } = this.changed.booking() ?? {};
    // If the change or its sale is missing, the optional chain gives undefined and no journey
    // matches.
    const changed = journeys.filter(({ journeyKey }) => this.change()?.sold?.newJourneyKeys.includes(journeyKey));
    // For journeys A and B with B as the new key, the result is B. With no matching key it is A
    // and B. The booking's order is kept in both cases.
    return changed.length ? changed : journeys;
  });

  /**
   * The subscription is made here because takeUntilDestroyed without an argument needs an
   * injection context. It reacts to leaving rather than to destruction, since the page can stay
   * alive in the outlet after the traveller has gone.
   */
  constructor() {
    pageVisits()
      .left$.pipe(takeUntilDestroyed())
      .subscribe(() => {
        // The total belongs to the change that ends here, so it must not be left for the next one.
        this.storage.removeItem(AppStorageKey.AdjustJourneyTotal);
        // Ends the change, so that its pages, which the outlet keeps alive, can't start it again.
        this.adjust.end();
      });
  }

  /**
   * Used with and without a confirmed trip. It doesn't end the change itself, because the
   * subscription to left$ does that as the page goes away.
   */
  protected goToMyTrips() {
    this.changed.open();
  }
}
