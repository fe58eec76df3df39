import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ConfirmationHero } from '../../booking/success/confirmation-hero';
import { SuccessJourneyCard } from '../../booking/success/success-journey-card';
import { CarRentalSummary } from '../../travel-commerce/cars/booked/car-rental-summary';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { confirmedTrip } from '../finished-change/confirmed-trip';
import { NoChange } from '../finished-change/no-change';

/** Confirms a paid change of a booked trip. */
@Component({
  selector: 'app-my-trips-success',
  imports: [
    ButtonsPrimary,
    CarRentalSummary,
    ConfirmationHero,
    IonContent,
    LoadFailure,
    NoChange,
    Skeleton,
    Sky,
    SuccessJourneyCard,
    TopNavbar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky class="lg:hidden!"><booking-mobile-top-navbar showLogo /></app-sky>
        @if (changed.trip(); as trip) {
          <shared-confirmation-hero newBookingFlow isEdit [recordLocator]="trip.recordLocator" [paid]="changed.paid()" />
        }
        <div class="page-column flex flex-col gap-4 pt-4!">
          @if (changed.trip()?.purchase?.added; as added) {
            @if (added.length) {
              <ul class="card grid gap-2 text-sm leading-5" aria-label="Added to your trip">
                @for (item of added; track $index) {
                  <li>
                    <b class="font-semibold text-ink">{{ item.title }}</b>
                    @for (detail of item.details; track $index) {
                      <p class="text-muted">{{ detail }}</p>
                    }
                  </li>
                }
              </ul>
            }
          }
          @if (changed.booking(); as booking) {
            @for (journey of booking.journeys; track journey.journeyKey) {
              <shared-success-journey-card
                [journey]="journey"
                [booking]="booking"
                [journeyIndex]="$index"
                [flightStatusResult]="changed.statusOf(journey)"
                [stationInformation]="changed.stationInformation()"
              />
            }
          } @else if (changed.load.state() === 'failed') {
            <app-load-failure text="Your change is saved. We couldn't load your trip." (again)="changed.load.again()" />
          } @else if (changed.trip()) {
            <app-skeleton class="rounded-card!" height="290px" label="Loading your trip" />
          }
          @if (changed.car(); as car) {
            <shared-car-rental-summary [car]="car" />
          }
          @if (changed.trip()) {
            <button type="button" id="ti-view-booking-button" sharedButtonsPrimary class="w-full" (click)="changed.open()">
              View Booking
            </button>
          } @else {
            <app-no-change (toMyTrips)="changed.open()" />
          }
        </div>
      </div>
    </ion-content>
  `,
})
export class MyTripsSuccessPage {
  protected readonly changed = confirmedTrip();
}
