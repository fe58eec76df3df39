import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { AuthService } from '../../core/identity/auth-service';
import { MobileBookingRoutes, MobileCheckInRoutes, MobileMyTripsRoutes, MobileOtherRoutes } from '../../core/navigation/routes';
import { TabsService } from '../../core/navigation/tabs-service';
import { SessionService } from '../../core/session/session-service';
import { TimerService } from '../../core/session/timer-service';
import { dropBooking } from '../../core/state/booking-in-hand';
import { StoreService } from '../../core/state/store-service';
import { NetworkCalls } from './network-calls';

/** The two ways to begin anew: without the booking and its session, and without the traveller. */
@Injectable({ providedIn: 'root' })
export class AppReset {
  private readonly calls = inject(NetworkCalls);
  private readonly store = inject(StoreService);
  private readonly session = inject(SessionService);
  private readonly timers = inject(TimerService);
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

  /** Every tab begins at its root again, the current one at once. */
  private clearAllTabs() {
    this.tabs.setAllClearFlags(true);
    // First of all, or the traveller would be asked whether to leave it.
    dropBooking(this.store);
    void this.router.navigateByUrl(this.rootOfSection());
  }

  private rootOfSection() {
    // At the start the first page is still on its way.
    const url = this.router.navigated ? this.router.url : this.location.path();
    if (url.includes(MobileMyTripsRoutes.Base) && this.store.authenticatedSubject.value) return MobileMyTripsRoutes.Base;
    if (url.includes(MobileBookingRoutes.Base)) return MobileBookingRoutes.Base;
    return url.includes('/tabs/check-in') ? MobileCheckInRoutes.Search : MobileOtherRoutes.Home;
  }

  private resetSubsAndToken() {
    // Car, hotel and trip protection go with the booking only when they are told.
    if (this.store.bookingSubject.value) dropBooking(this.store);
    this.store.clearBookingData();
    this.session.clearSessionData();
    this.timers.clearAll();
    this.calls.newNavTokenNetworkCalls();
  }
}
