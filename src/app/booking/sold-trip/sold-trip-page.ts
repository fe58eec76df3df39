/*
 * Shows the flights and the price of the trip in the airline's session. Each visit reads the trip
 * again, but the page takes the booking from the store, and the load state only decides when it
 * may be shown. The amounts derive from that one trip, so they change together with it.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { MobileJourneyCardInfo } from '../../flight-status/flight-details/mobile-journey-card-info';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { LoadFailure } from '../../ui/page/load-failure';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { SuccessJourneyHeader } from '../../widgets/journey/success-journey-header';

/** The trip as the airline has sold it: its flights and what they cost. It stands in for the payment, which is still to come. */
@Component({
  selector: 'app-sold-trip',
  imports: [
    ButtonsPrimary,
    CurrencyPipe,
    DecimalPipe,
    IonContent,
    LoadFailure,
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
export class SoldTripPage {
  private readonly store = inject(StoreService);

  protected readonly searchRoute = MobileBookingRoutes.Base;
  private readonly tripInHand = inject(TripInHand);
  protected readonly load = loadEachVisit(() => this.tripInHand.read());
  /**
   * The store must emit as soon as it is subscribed to, even if only null. Otherwise requireSync
   * makes the creation of the page throw.
   */
  private readonly booking = toSignal(this.store.bookingNullable$, { requireSync: true });
  /**
   * Null while loading, after a failure, without a booking and for a booking without journeys. An
   * older booking in the store thus stays hidden until the read is done.
   */
  protected readonly trip = computed(() => (this.load.state() === 'ready' && this.booking()?.journeys.length ? this.booking() : null));
  /**
   * Starts as an empty object, so lookups by station work before the stations arrive.
   */
  protected readonly stationInformation = toSignal(this.store.stationInformation$, { initialValue: {} });
  protected readonly points = computed(() => this.trip()?.breakdown?.pointsBalanceDue ?? 0);
  /**
   * Without a trip or a breakdown this is 0, as are the points, so 0 alone doesn't mean that
   * nothing is due.
   */
  protected readonly dollars = computed(() => this.trip()?.breakdown?.balanceDue ?? 0);
}
