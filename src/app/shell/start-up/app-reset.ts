import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NewTrip } from '../../core/booking/new-trip';
import { AuthService } from '../../core/identity/auth-service';
import { MobileBookingRoutes, MobileCheckInRoutes, MobileMyTripsRoutes, MobileOtherRoutes } from '../../core/navigation/routes';
import { TabsService } from '../../core/navigation/tabs-service';
import { SessionService } from '../../core/session/session-service';
import { TimerService } from '../../core/session/timer-service';
import { dropBooking } from '../../core/state/booking-in-hand';
import { StoreService } from '../../core/state/store-service';
import { NetworkCalls } from './network-calls';

/** Resets the app to a state without the booking and its session, or signs the traveller out. */
@Injectable({ providedIn: 'root' })
export class AppReset {
  private readonly calls = inject(NetworkCalls);
  private readonly store = inject(StoreService);
  private readonly session = inject(SessionService);
  private readonly timers = inject(TimerService);
  private readonly newTrip = inject(NewTrip);
  private readonly tabs = inject(TabsService);
  private readonly auth = inject(AuthService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  resetApp(clearTabs: boolean) {
    if (clearTabs) this.clearAllTabs();
    this.resetSubsAndToken();
  }

  logOut(why?: 'refused') {
    this.auth.logoutUser(why).subscribe();
  }

  /** Every tab starts at its root again, the current one at once. */
  private clearAllTabs() {
    this.tabs.setAllClearFlags(true);
    // Drop the booking first, or the traveller would be asked whether to leave it.
    dropBooking(this.store);
    this.newTrip.end();
    void this.router.navigateByUrl(this.rootOfSection());
  }

  private rootOfSection() {
    // When the app starts, its first page hasn't opened yet.
    const url = this.router.navigated ? this.router.url : this.location.path();
    if (url.includes(MobileMyTripsRoutes.Base) && this.store.authenticatedSubject.value) return MobileMyTripsRoutes.Base;
    if (url.includes(MobileBookingRoutes.Base)) return MobileBookingRoutes.Base;
    return url.includes('/tabs/check-in') ? MobileCheckInRoutes.Search : MobileOtherRoutes.Home;
  }

  private resetSubsAndToken() {
    // Announce the end of the booking, because car, hotel and trip protection only then end too.
    if (this.store.bookingSubject.value) dropBooking(this.store);
    this.store.clearBookingData();
    this.session.clearSessionData();
    this.timers.clearAll();
    this.calls.newNavTokenNetworkCalls();
  }
}
