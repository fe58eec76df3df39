import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { map, of, switchMap, tap } from 'rxjs';
import { ConfirmationHero } from '../../booking/success/confirmation-hero';
import { PurchaseEnd } from '../../booking/success/purchase-end';
import { SuccessJourneyCard } from '../../booking/success/success-journey-card';
import type { CommittedTrip } from '../../core/booking/committed-booking';
import { CommittedBooking } from '../../core/booking/committed-booking';
import type { Booking } from '../../core/model/booking/booking';
import type { StationInformationMap } from '../../core/model/resources';
import { AddOnType } from '../../core/model/wire-enums';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { CarRentalSummary } from '../../travel-commerce/cars/booked/car-rental-summary';
import { findActiveBookingAddOn } from '../../travel-commerce/cars/car-items';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { OPEN_TRIP } from '../finished-change/open-trip';

/** Confirms a change of a booked trip that was paid for. All that it shows are its own copies. */
@Component({
  selector: 'app-my-trips-success',
  imports: [ButtonsPrimary, CarRentalSummary, ConfirmationHero, IonContent, LoadFailure, Skeleton, Sky, SuccessJourneyCard, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar showLogo /></app-sky>
        @if (trip(); as trip) {
          <shared-confirmation-hero newBookingFlow isEdit [recordLocator]="trip.recordLocator" [tavroPointsEarn]="null" />
        }
        <div class="page-column flex flex-col gap-4 pt-4!">
          @if (booking(); as booking) {
            @for (journey of booking.journeys; track journey.journeyKey) {
              <shared-success-journey-card
                [journey]="journey"
                [booking]="booking"
                [journeyIndex]="$index"
                [stationInformation]="stationInformation()"
              />
            }
          } @else if (load.state() === 'failed') {
            <app-load-failure text="Your change is saved. We couldn't load your trip." (again)="load.again()" />
          } @else if (trip()) {
            <app-skeleton class="rounded-card!" height="290px" label="Loading your trip" />
          }
          @if (car(); as car) {
            <shared-car-rental-summary [car]="car" />
          }
          <button type="button" id="ti-view-booking-button" sharedButtonsPrimary class="w-full" (click)="toMyTrips()">View Booking</button>
        </div>
      </div>
    </ion-content>
  `,
})
export class MyTripsSuccessPage {
  private readonly committed = inject(CommittedBooking);
  private readonly stations = inject(StationDataAccessService);
  private readonly purchase = inject(PurchaseEnd);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);

  protected readonly trip = signal<CommittedTrip | null>(null);
  protected readonly booking = signal<Booking | null>(null);
  protected readonly stationInformation = signal<StationInformationMap>({});
  protected readonly car = computed(() => findActiveBookingAddOn(this.booking()?.addOns, AddOnType.Car));
  protected readonly load = loadEachVisit(() => this.visit());

  protected toMyTrips() {
    const trip = this.trip();
    void (trip ? this.openTrip(trip) : this.router.navigateByUrl(MobileMyTripsRoutes.Base));
  }

  private visit(): Observable<unknown> {
    const { trip } = this.committed;
    if (trip?.recordLocator !== this.trip()?.recordLocator) this.booking.set(null);
    this.trip.set(trip);
    if (!trip) return of(null);
    if (trip.isInHand) {
      // What the store still holds is shown at once; winding up empties it.
      const { booking, stationInformation } = this.store.snapshot();
      if (booking?.recordLocator === trip.recordLocator) this.booking.set(booking);
      this.stationInformation.set(stationInformation ?? {});
      this.purchase.windUp(false);
    }
    return this.committed.read(trip).pipe(
      tap((booking) => this.booking.set(booking)),
      switchMap((booking) => this.stations.getBookingStationInformation(booking, false)),
      map((stations) => this.stationInformation.set(stations)),
    );
  }
}
