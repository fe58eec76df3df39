import { booleanAttribute, ChangeDetectionStrategy, Component, computed, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { switchMap } from 'rxjs';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { lastNameFor } from '../../core/state/last-names';
import { firstUse } from '../../platform/loading/first-use';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Spinner } from '../../ui/buttons/spinner';
import { onceAnswered } from '../../ui/once-answered';
import { pageVisits } from '../../ui/page/page-visits';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { followResolutions } from '../changed-flight/follow-resolutions';
import { BusyWhile } from './busy-while';
import { CarRentalOffers } from './car/car-rental-offers';
import { CarRentalTab } from './car/car-rental-tab';
import { FlightTab } from './flight/flight-tab';
import { HotelTab } from './hotel/hotel-tab';
import { MANAGE_TRIP_PROVIDERS } from './manage-trip-providers';
import { ManageTripService } from './manage-trip-service';
import { OfferCardsService } from './offers/offer-cards-service';
import { TripOffers } from './offers/trip-offers';

/** One booked trip with all its parts and the ways to change it. Offline it shows the copy on the device. */
@Component({
  selector: 'app-manage-trip',
  imports: [BusyWhile, ButtonsPrimary, CarRentalTab, FlightTab, HotelTab, IonContent, Skeleton, Sky, Spinner, TopNavbar, TripOffers],
  providers: MANAGE_TRIP_PROVIDERS,
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './manage-trip-page.html',
})
export class ManageTripPage {
  private readonly manage = inject(ManageTripService);
  protected readonly cars = inject(CarRentalOffers);
  protected readonly offers = inject(OfferCardsService);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly recordLocator = input('');
  readonly journeyKey = input<string>();
  /** Part of the address, so that links, reloads and the back button open the same tab. */
  readonly tab = input<string>();
  readonly isOffline = input(false, { transform: booleanAttribute });

  protected readonly base = computed(() => (this.isOffline() ? MobileMyTripsRoutes.OfflineBase : MobileMyTripsRoutes.Base));
  protected readonly loading = this.manage.loading;
  protected readonly trip = this.manage.trip;
  protected readonly title = computed(() =>
    this.trip() && this.manage.destination() ? `Trip to ${this.manage.destination()}` : 'My Trip',
  );
  protected readonly tabs = computed(() => {
    const trip = this.trip();
    if (!trip) return [];
    return [
      { value: 'flights', label: trip.booking.journeys.length > 1 ? 'Flights' : 'Flight', isShown: trip.booking.journeys.length > 0 },
      { value: 'hotel', label: 'Hotel', isShown: !!trip.hotelBooking },
      {
        value: 'car-rental',
        label: trip.activeCarOnBooking ? 'Car Rental' : 'Add Car Rental',
        isShown: this.cars.isTabShown(this.tab() === 'car-rental'),
      },
    ].filter(({ isShown }) => isShown);
  });
  /** Whether the search for cars is still running, so that a tab for them may appear. */
  protected readonly isCarAwaited = computed(
    () => this.cars.carRentalsLoading() && !this.tabs().some(({ value }) => value === 'car-rental'),
  );
  protected readonly selectedTab = computed(() => (this.tabs().find(({ value }) => value === this.tab()) ?? this.tabs()[0])?.value);
  private readonly tabOnceAnswered = onceAnswered(this.selectedTab, undefined);
  /** The tab whose content is shown. It follows the pressed button a moment later, unless its own tab has gone. */
  protected readonly drawnTab = computed(() =>
    this.tabs().some(({ value }) => value === this.tabOnceAnswered()) ? this.tabOnceAnswered() : this.selectedTab(),
  );

  constructor() {
    followResolutions(
      () => this.loading.set(true),
      () => this.manage.refreshBooking(),
    );
    // The other tabs are loaded while the traveller reads the first one.
    void firstUse.then(() => Promise.all([import('./car/car-rental-tab'), import('./hotel/hotel-tab')])).catch(() => undefined);
    const { entered$, left$, cameBack$ } = pageVisits();
    const load = () => {
      const recordLocator = this.recordLocator();
      const address = { recordLocator, lastName: lastNameFor(recordLocator), isOffline: this.isOffline() };
      return this.manage.initialize({ ...address, fallbackRoute: this.base() });
    };
    entered$.pipe(switchMap(load), takeUntilDestroyed()).subscribe(() => setTimeout(() => this.showJourney()));
    left$.pipe(takeUntilDestroyed()).subscribe(() => this.manage.leave());
    cameBack$.pipe(takeUntilDestroyed()).subscribe(() => this.manage.renew());
  }

  protected selectTab(tab: string) {
    void this.router.navigate([], { queryParams: { tab }, queryParamsHandling: 'merge', replaceUrl: true });
  }

  protected leaveTrip() {
    void this.navigation.navigateBack(this.base());
  }

  /** Scrolls to the flight that the address names. */
  private showJourney() {
    const card = this.journeyKey() && this.page.querySelector<HTMLElement>(`#${CSS.escape(`mtfdc${this.journeyKey()}`)}`);
    if (!card) return;
    card.focus({ preventScroll: true });
    card.scrollIntoView({ behavior: 'smooth' });
  }
}
