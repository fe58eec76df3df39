import { booleanAttribute, ChangeDetectionStrategy, Component, computed, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, merge, switchMap } from 'rxjs';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { lastNameFor } from '../../core/state/last-names';
import { StoreService } from '../../core/state/store-service';
import { firstUse } from '../../platform/loading/first-use';
import { MissingScripts } from '../../platform/loading/missing-scripts';
import { Spinner } from '../../ui/buttons/spinner';
import { TopNavbar } from '../../ui/header/top-navbar';
import { onceAnswered } from '../../ui/once-answered';
import { LoadFailure } from '../../ui/page/load-failure';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { followResolutions } from '../changed-flight/follow-resolutions';
import { SavedCopyNotice } from '../trip/saved-copy-notice';
import { BusyWhile } from './busy-while';
import { CarRentalOffers } from './car/car-rental-offers';
import { ManageTripService } from './manage-trip-service';
import { OfferCardsService } from './offers/offer-cards-service';
import { TripOffers } from './offers/trip-offers';
import { TripContent } from './trip-content';
import { TRIP_PAGE_PROVIDERS } from './trip-page-providers';
import { TripSkeleton } from './trip-skeleton';

// The parts of a trip load while the traveller reads the first page, so that a trip opens without a connection too.
void firstUse
  .then(() => Promise.all([import('./trip-content'), import('./car/car-rental-tab'), import('./hotel/hotel-tab')]))
  .catch(() => undefined);

/** One booked trip with all its parts and the ways to change it. Offline it shows the copy on the device. */
@Component({
  selector: 'app-manage-trip',
  imports: [BusyWhile, IonContent, LoadFailure, SavedCopyNotice, Sky, Spinner, TopNavbar, TripContent, TripOffers, TripSkeleton],
  providers: TRIP_PAGE_PROVIDERS,
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './manage-trip-page.html',
})
export class ManageTripPage {
  private readonly manage = inject(ManageTripService);
  protected readonly cars = inject(CarRentalOffers);
  protected readonly offers = inject(OfferCardsService);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);
  private readonly scripts = inject(MissingScripts);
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
    const { entered$, left$, cameBack$ } = pageVisits();
    const load = () => {
      const recordLocator = this.recordLocator();
      const address = { recordLocator, lastName: lastNameFor(recordLocator), isOffline: this.isOffline() };
      return this.manage.initialize({ ...address, fallbackRoute: this.base() });
    };
    entered$.pipe(switchMap(load), takeUntilDestroyed()).subscribe(() => setTimeout(() => this.showJourney()));
    left$.pipe(takeUntilDestroyed()).subscribe(() => this.manage.leave());
    // After a login, members see what the airline offers them for their trip.
    const signedIn$ = inject(StoreService).authenticated$.pipe(filter(Boolean));
    merge(cameBack$, signedIn$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.manage.renew());
  }

  protected selectTab(tab: string) {
    void this.router.navigate([], { queryParams: { tab }, queryParamsHandling: 'merge', replaceUrl: true });
  }

  protected leaveTrip() {
    void this.navigation.navigateBack(this.base());
  }

  protected loadAnew() {
    void this.scripts.openPage(this.router.url);
  }

  /** Scrolls to the flight that the address names. */
  private showJourney() {
    const card = this.journeyKey() && this.page.querySelector<HTMLElement>(`#${CSS.escape(`mtfdc${this.journeyKey()}`)}`);
    if (!card) return;
    card.focus({ preventScroll: true });
    card.scrollIntoView({ behavior: 'smooth' });
  }
}
