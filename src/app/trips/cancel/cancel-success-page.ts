import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { map, of, switchMap, tap } from 'rxjs';
import { PurchaseEnd } from '../../booking/success/purchase-end';
import { requestOf } from '../../core/booking/booking-data-service';
import type { CanceledFlights } from '../../core/booking/committed-booking';
import { CommittedBooking } from '../../core/booking/committed-booking';
import type { Booking } from '../../core/model/booking/booking';
import type { StationInformationMap } from '../../core/model/resources';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { MobileBookingRoutes, MobileMyTripsRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { GivenBack } from '../../payment/amounts/given-back';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { Sky } from '../../ui/sky/sky';
import { HotelStays } from '../warnings/hotel-stays';
import { cancellationWords } from './cancel-success-words';
import { GoneFlight } from './gone-flight';

/** Confirms a cancellation and says how much comes back, and where. The page works with its own copies of the data. */
@Component({
  selector: 'booking-mobile-success',
  imports: [ButtonsPrimary, ButtonsSecondary, GivenBack, GoneFlight, HotelStays, IonContent, LoadState, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar [headerTitle]="words().title" [showLogin]="false" /></app-sky>
        <div class="page-column flex flex-col gap-4">
          @if (booking(); as booking) {
            <section class="card">
              <div class="flex items-center gap-3.5">
                <img
                  class="size-16 flex-none max-[22.4375rem]:hidden"
                  src="/assets/icons/success-refund-image.svg"
                  width="64"
                  height="64"
                  alt=""
                />
                <div>
                  <p class="text-xs leading-4 font-semibold tracking-widest text-primary-dark uppercase">{{ words().status }}</p>
                  <h2 class="text-xl leading-7">{{ words().givenBack.length ? 'What you get back' : 'Nothing to give back' }}</h2>
                </div>
              </div>
              <app-given-back [rows]="words().givenBack" />
            </section>
            @if (!booking.journeys.length) {
              <app-hotel-stays [booking]="booking" />
            }
            @for (journey of canceled()?.journeys; track journey.journeyKey) {
              <app-gone-flight [journey]="journey" [booking]="booking" [stationInformation]="stationInformation()" />
            }
          } @else {
            <app-load-state
              [load]="load"
              heights="240"
              label="Loading your trip"
              failed="Your flight is canceled. We couldn't load your trip."
            />
          }
          @if (booking()?.journeys?.length) {
            <button type="button" sharedButtonsSecondary class="w-full" (click)="viewTrip()">View Your Trip</button>
          }
          <p class="mt-2 text-center font-heading font-semibold text-ink-navy">Ready to book your next flight?</p>
          <button type="button" sharedButtonsPrimary class="w-full" (click)="bookFlights()">Book Flights</button>
        </div>
      </div>
    </ion-content>
  `,
})
export class CancelSuccessPage {
  private readonly committed = inject(CommittedBooking);
  private readonly purchase = inject(PurchaseEnd);
  private readonly stations = inject(StationDataAccessService);
  private readonly navigation = inject(NavController);
  private readonly store = inject(StoreService);
  private readonly openTrip = inject(OPEN_TRIP);

  /** Part of the address if one flight of several was cancelled. */
  readonly journeyKey = input<string>();

  protected readonly booking = signal<Booking | null>(null);
  protected readonly canceled = signal<CanceledFlights | null>(null);
  protected readonly stationInformation = signal<StationInformationMap>({});
  protected readonly load = loadEachVisit(() => this.visit());

  protected readonly words = computed(() => cancellationWords(this.booking(), this.canceled(), !!this.journeyKey()));

  protected bookFlights() {
    void this.navigation.navigateRoot(MobileBookingRoutes.Base);
  }

  /** After a partial cancellation, the other flights are still booked. */
  protected viewTrip() {
    void this.openTrip(requestOf(this.booking()!));
  }

  private visit(): Observable<unknown> {
    const { trip } = this.committed;
    const canceled = trip?.canceled;
    if (!canceled) {
      // On a later visit, the page stays as it was. If it has nothing to confirm, it leads to the trips.
      if (!this.canceled()) void this.navigation.navigateRoot(MobileMyTripsRoutes.Base);
      return of(null);
    }
    this.canceled.set(canceled);
    const { booking, stationInformation } = this.store.snapshot();
    // Shows the store's data at once, because `windUp` empties the store.
    if (trip.isInHand) {
      if (booking?.recordLocator === trip.recordLocator) this.booking.set(booking);
      this.stationInformation.set(stationInformation ?? {});
      this.purchase.windUp(false);
    }
    return this.committed.read(trip).pipe(
      tap((read) => this.booking.set(read)),
      switchMap((read) => this.stations.getBookingStationInformation({ ...read, journeys: canceled.journeys }, false)),
      map((stations) => this.stationInformation.set(stations)),
    );
  }
}
