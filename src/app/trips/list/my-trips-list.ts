/*
 * Shows the trips that its parent loads and passes in, and leads from there to a trip, the flight
 * search or the dialog for adding one. Loading stays with the given `ListedTrips`; this component
 * only picks the tab, draws its trips in slices and asks for a refresh. The `offline` input
 * describes which page this is, while the network service tells the connection of the moment, and
 * the two can differ.
 */
import { ChangeDetectionStrategy, Component, computed, inject, Injector, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { openOfflinePage } from '../../core/navigation/offline-routes';
import { MobileBookingRoutes, MobileMyTripsRoutes } from '../../core/navigation/routes';
import { ownLastName } from '../../core/state/own-last-name';
import { StoreService } from '../../core/state/store-service';
import { lazily } from '../../platform/loading/lazily';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { ButtonsSecondaryDark } from '../../ui/buttons/buttons-secondary-dark';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { TopNavbar } from '../../ui/header/top-navbar';
import { CircleWithPlusIcon } from '../../ui/icons/circle-with-plus-icon';
import { inSlices } from '../../ui/in-slices';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { TrackClick } from '../../ui/track-click/track-click';
import { SkinnyBannerSlot } from '../../widgets/skinny-banner/skinny-banner-slot';
import { SavedCopyNotice } from '../trip/saved-copy-notice';
import { BookingCard } from './booking-card';
import type { ListedTrips } from './listed-trips';
import { NoTripsCard } from './no-trips-card';
import { SignedOutTrips } from './signed-out-trips';
import type { TripListItem } from './transform-trips';

/** A member's trips, or the sign-in and a search for a single trip. Offline, everybody sees the copies on the device. */
@Component({
  selector: 'shared-my-trips',
  imports: [
    BookingCard,
    ButtonsSecondary,
    ButtonsSecondaryDark,
    ButtonsTextLink,
    CircleWithPlusIcon,
    LoadFailure,
    NoTripsCard,
    SavedCopyNotice,
    SignedOutTrips,
    Skeleton,
    SkinnyBannerSlot,
    Sky,
    TopNavbar,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'page' },
  templateUrl: './my-trips-list.html',
})
export class MyTripsList {
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);
  private readonly store = inject(StoreService);
  private readonly network = inject(NetworkService);
  private readonly message = failureMessage();
  private readonly injector = inject(Injector);

  readonly offline = input.required<boolean>();
  readonly trips = input.required<ListedTrips>();

  private readonly authenticated = toSignal(this.store.authenticated$);
  /**
   * Compares with false, because the value is undefined or null until the sign-in state is known.
   * During that time neither the sign-in nor a member's trips are chosen.
   */
  protected readonly isSignedOut = computed(() => this.authenticated() === false);
  protected readonly showsTrips = computed(() => this.offline() || !!this.authenticated());
  /**
   * Blocks a second press while the dialog's code is still loading.
   */
  private isAsking = false;
  protected readonly showPastTrips = signal(false);
  /**
   * Undefined until the lists are loaded, which differs from an empty list of trips.
   */
  protected readonly shown = computed(() => {
    const lists = this.trips().lists();
    return this.showPastTrips() ? lists?.pastTrips : lists?.upcomingTrips;
  });
  /**
   * Spreads the drawing of a long list over several steps, so a change of tab shows its first
   * cards soon. The page's spec expects fewer than ten cards right after the change and all sixty
   * once the page is stable.
   */
  protected readonly drawn = inSlices(
    computed(() => this.shown() ?? []),
    6,
    this.showPastTrips,
  );
  protected readonly tabs = [
    { label: 'Upcoming Trips', isPast: false, tracking: 'mytrips_tab_upcoming' },
    { label: 'Past Trips', isPast: true, tracking: 'mytrips_tab_past' },
  ];

  refreshTrips() {
    this.trips().refresh();
  }

  /**
   * Always passes the name along, unlike the link below, because this navigation stays inside the
   * app.
   */
  viewTrip({ recordLocator, lastName }: TripListItem) {
    void this.navigation.navigateForward(this.addressOf(recordLocator, lastName));
  }

  /** Leaves out the member's own name, because the browser remembers links that are opened in other tabs. The pages know the name. */
  protected linkTo({ recordLocator, lastName }: TripListItem) {
    // Ignores case, so "SATO" on a booking still matches "Sato" in the account. A trip without a
    // last name doesn't match, but its address has no name either.
    const isOwn = lastName?.toLowerCase() === ownLastName(this.store).toLowerCase();
    return this.addressOf(recordLocator, isOwn ? undefined : lastName);
  }

  private addressOf(recordLocator?: string | null, lastName?: string | null) {
    // A trip that was never opened on this device has no copy. The current one opens its copy if it can't be loaded.
    const opensCopy = this.offline() && this.network.connectivityState() !== ConnectivityState.Connected;
    // Both conditions count. On the offline page with a working connection the usual route is
    // taken, because it can also load trips without a copy.
    const route = opensCopy ? MobileMyTripsRoutes.OfflineBooking : MobileMyTripsRoutes.Booking;
    // The router drops query parameters that are null or undefined, so without a name the address
    // ends after the code. With one it looks like `/tabs/my-trips/trip/MOVEDX?lastName=Sato`.
    return this.router.serializeUrl(this.router.createUrlTree([route, recordLocator ?? ''], { queryParams: { lastName } }));
  }

  searchFlights() {
    if (this.offline()) this.offlineRedirect();
    else void this.navigation.navigateForward(MobileBookingRoutes.Base);
  }

  /** The dialog is loaded only when it is needed, because most travellers just look at a trip. */
  async addTrip() {
    if (this.offline()) return this.offlineRedirect();
    if (this.isAsking) return;
    // Set before the first await, or a quick second press would pass the check above and open two
    // dialogs.
    this.isAsking = true;
    // Removes the message of an earlier failed attempt before trying again.
    this.message.close();
    try {
      const { AddTrip } = await lazily(() => import('./add-trip'));
      const lists = this.trips().lists();
      // Read after the import, so trips that arrived in the meantime are included. Both tabs
      // count, whichever is on screen.
      const codes = [...(lists?.upcomingTrips ?? []), ...(lists?.pastTrips ?? [])].map(({ recordLocator }) => recordLocator ?? '');
      // `inject` wouldn't work after an await, so the service comes from the stored injector. The
      // call returns once the dialog is open, not when it closes.
      this.injector.get(AddTrip).ask(codes, () => this.refreshTrips());
    } catch (failure) {
      this.message.tell('Trips can’t be added right now. Please try again.', { failure, timeout: 5000 });
    } finally {
      // Also runs after a failure; otherwise the button would stay dead until the page is created
      // again.
      this.isAsking = false;
    }
  }

  private offlineRedirect() {
    void openOfflinePage(this.router);
  }
}
