import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { dataOf, failureOf } from '../../core/api/failure';
import { MobileBookingRoutes, MobileMyTripsRoutes, MobileOtherRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { CircleWithPlusIcon } from '../../ui/icons/circle-with-plus-icon';
import { Plus } from '../../ui/icons/plus';
import { DialogService } from '../../ui/modal/dialog-service';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { TrackClick } from '../../ui/track-click/track-click';
import { MyTripsApiService } from '../my-trips-api-service';
import type { AddTripDialogData } from './add-trip-modal';
import { AddTripModal } from './add-trip-modal';
import { BookingCard } from './booking-card';
import type { ListedTrips } from './listed-trips';
import { NoTripsCard } from './no-trips-card';
import { SignedOutTrips } from './signed-out-trips';
import type { TripListItem } from './transform-trips';

/** A member's trips, or the ways to one for whoever is signed out. Offline everybody sees what the device has kept. */
@Component({
  selector: 'shared-my-trips',
  imports: [
    BookingCard,
    ButtonsSecondary,
    CircleWithPlusIcon,
    LoadFailure,
    NoTripsCard,
    Plus,
    SignedOutTrips,
    Skeleton,
    Sky,
    TopNavbar,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'page' },
  templateUrl: './my-trips.html',
})
export class MyTrips {
  private readonly api = inject(MyTripsApiService);
  private readonly nextTrip = inject(NextTripService);
  private readonly dialogs = inject(DialogService);
  private readonly navigation = inject(NavController);
  private readonly notifications = inject(NotificationService);

  readonly offline = input.required<boolean>();
  readonly trips = input.required<ListedTrips>();

  private readonly authenticated = toSignal(inject(StoreService).authenticated$);
  protected readonly showsTrips = computed(() => this.offline() || !!this.authenticated());
  protected readonly showPastTrips = signal(false);
  protected readonly shown = computed(() => {
    const lists = this.trips().lists();
    return this.showPastTrips() ? lists?.pastTrips : lists?.upcomingTrips;
  });
  protected readonly tabs = [
    { label: 'Upcoming Trips', isPast: false, tracking: 'mytrips_tab_upcoming' },
    { label: 'Past Trips', isPast: true, tracking: 'mytrips_tab_past' },
  ];

  refreshTrips() {
    this.trips().refresh();
  }

  viewTrip({ recordLocator, lastName }: TripListItem) {
    const route = this.offline() ? MobileMyTripsRoutes.OfflineBooking : MobileMyTripsRoutes.Booking;
    void this.navigation.navigateForward([route, recordLocator], { queryParams: { lastName } });
  }

  searchFlights() {
    if (this.offline()) this.offlineRedirect();
    else void this.navigation.navigateForward(MobileBookingRoutes.Base);
  }

  addTrip() {
    if (this.offline()) return this.offlineRedirect();
    const lists = this.trips().lists();
    const data: AddTripDialogData = {
      currentTrips: [...(lists?.upcomingTrips ?? []), ...(lists?.pastTrips ?? [])].map(({ recordLocator }) => recordLocator ?? ''),
      addTripRequest: (code) =>
        this.api.addBooking(code).pipe(
          map((reply) => {
            if (reply.errors) throw failureOf(reply.errors[0] ?? {});
            return dataOf(reply);
          }),
        ),
      onSuccess: () => {
        void this.notifications.showNotification('Your trip was added successfully', { type: NotificationType.Success });
        this.nextTrip.findNextTrip();
        this.refreshTrips();
      },
    };
    this.dialogs.open(AddTripModal, { title: 'addTripModal', data });
  }

  private offlineRedirect() {
    void this.navigation.navigateForward(MobileOtherRoutes.Offline);
  }
}
