import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, map, of, switchMap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { dataOf } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { MobileJourneyCardInfo } from '../../flight-status/flight-details/mobile-journey-card-info';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { SuccessJourneyHeader } from '../../widgets/journey/success-journey-header';

/** The trip as the airline has sold it: its flights and what they cost. */
@Component({
  selector: 'app-sold-trip',
  imports: [
    ButtonsPrimary,
    CurrencyPipe,
    DecimalPipe,
    IonContent,
    MobileJourneyCardInfo,
    RouterLink,
    Skeleton,
    Sky,
    SuccessJourneyHeader,
    TopNavbar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './sold-trip-page.html',
})
export class SoldTripPage implements ViewWillEnter {
  private readonly session = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly stations = inject(StationDataAccessService);
  private readonly store = inject(StoreService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly searchRoute = MobileBookingRoutes.Base;
  protected readonly state = signal<'loading' | 'read' | 'failed'>('loading');
  private readonly booking = toSignal(this.store.bookingNullable$, { requireSync: true });
  protected readonly trip = computed(() => (this.state() === 'read' && this.booking()?.journeys.length ? this.booking() : null));
  protected readonly stationInformation = toSignal(this.store.stationInformation$, { initialValue: {} });
  protected readonly points = computed(() => this.trip()?.breakdown?.pointsBalanceDue ?? 0);
  protected readonly dollars = computed(() => this.trip()?.breakdown?.balanceDue ?? 0);

  ionViewWillEnter() {
    this.readTrip();
  }

  protected readTrip() {
    this.state.set('loading');
    this.session
      .waitForToken()
      .pipe(
        switchMap(() => this.bookings.getBookingFromState()),
        map((reply) => dataOf(reply).booking),
        // A trip can be shown without the names of its stations.
        switchMap((booking) =>
          booking ? this.stations.getBookingStationInformation(booking, true).pipe(catchError(() => of({}))) : of({}),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ next: () => this.state.set('read'), error: () => this.state.set('failed') });
  }
}
