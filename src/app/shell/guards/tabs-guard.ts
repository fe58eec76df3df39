import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate, CanDeactivate, GuardResult, RouterStateSnapshot } from '@angular/router';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { firstValueFrom } from 'rxjs';
import { isOTALink } from '../../core/app-links/is-ota-link';
import { getTabFromUrl } from '../../core/navigation/get-tab-from-url';
import {
  MobileBookingRoutes,
  MobileCancelRoutes,
  MobileCheckInRoutes,
  MobileModifyRoutes,
  MobileOtherRoutes,
  MobileProfileRoutes,
} from '../../core/navigation/routes';
import { TabName } from '../../core/navigation/tab-name';
import { TabsService } from '../../core/navigation/tabs-service';
import { StoreService } from '../../core/state/store-service';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { isGuarded } from './auth-guard';
import { LeavingPageGuard } from './leaving-page-guard';

/**
 * On these pages of a check-in, guests type their details. In a browser, the login behind the "Account" tab replaces the page, and what they
 * haven't saved yet is lost.
 */
const wouldReplaceForm = (url: string, target: string) =>
  (url.startsWith(MobileCheckInRoutes.GuestInfo) || url.includes('/international-hub/')) &&
  target.startsWith(MobileProfileRoutes.Profile) &&
  !Capacitor.isNativePlatform();

/** From the search, nothing leads back to the trip, and the next search replaces it without a question. */
const opensSearch = (url: string, target: string) =>
  url.startsWith(MobileBookingRoutes.Base) && target.split('?')[0] === (MobileBookingRoutes.Base as string);

/** Keeps the history from opening a page whose trip was discarded, and asks before an open booking is lost. */
@Injectable({ providedIn: 'root' })
export class TabsGuard implements CanActivate, CanDeactivate<unknown> {
  private readonly tabs = inject(TabsService);
  private readonly leavingPage = inject(LeavingPageGuard);
  private readonly store = inject(StoreService);
  private readonly network = inject(NetworkService);
  private readonly router = inject(Router);
  private question?: Promise<boolean>;

  canActivate({ queryParams }: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): GuardResult {
    // A travel agency's link opens its own flights, whatever was open before.
    if (isOTALink(queryParams)) this.tabs.setClearFlags(false, [TabName.Booking]);
    if (this.router.url.includes(MobileBookingRoutes.Success)) return true;
    // Every other way leads to a page that the traveller has just asked for.
    if (this.router.currentNavigation()?.trigger !== 'popstate') return true;
    // Discarding what was chosen after the purchase, such as another bag, doesn't discard the purchase.
    if (url.startsWith(MobileBookingRoutes.Success)) return true;
    const { route } = this.tabs.needTabReset(url);
    return !route || this.router.parseUrl(route);
  }

  canDeactivate(
    _page: unknown,
    _route: ActivatedRouteSnapshot,
    current: RouterStateSnapshot,
    target: RouterStateSnapshot,
  ): boolean | Promise<boolean> {
    // Without a network the booking can't be discarded, so it stays. Travellers must still reach their boarding passes.
    const isOffline = this.network.connectivityState() === ConnectivityState.NoNetwork;
    const mayLeaveFreely = isOffline && !this.store.commitUnderWay.value && !opensSearch(current.url, target.url);
    return mayLeaveFreely || this.canLeaveTrip(current, target);
  }

  private async canLeaveTrip({ url }: RouterStateSnapshot, target: RouterStateSnapshot): Promise<boolean> {
    // The traveller is being charged, and must see the outcome.
    if (this.store.commitUnderWay.value) return false;
    // The login opens above the trip, which stays. The question comes afterwards.
    if (this.store.authenticatedSubject.value === false && isGuarded(target.root) && !wouldReplaceForm(url, target.url)) return true;
    // Boarding passes have nothing to lose, and without a connection nothing can be discarded.
    if (!this.store.inProtectedFlow || url.startsWith(MobileCheckInRoutes.BoardingPasses)) return true;
    // The app also leaves the page when the network goes. The booking is still there when it returns.
    if (target.url.startsWith(MobileOtherRoutes.Offline)) return true;
    // The fee for a cancellation is paid in the flow that changes the trip.
    if (url.startsWith(MobileCancelRoutes.NewFlights) && target.url.startsWith(MobileModifyRoutes.Payment)) return true;
    const leaves = await this.showAlertAndContinue();
    if (leaves) this.tabs.setClearFlags(true, [getTabFromUrl(url)]);
    return leaves;
  }

  /**
   * Asks whether to discard the open booking before a booked trip takes its place. Doesn't ask when the app starts, because the traveller
   * has just opened a link to that trip.
   */
  canReplaceTrip(target: RouterStateSnapshot): boolean | Promise<boolean> {
    const { navigated, routerState } = this.router;
    return !navigated || this.canLeaveTrip(routerState.snapshot, target);
  }

  /** Every attempt to leave while the question is open gets the same answer. */
  private showAlertAndContinue(): Promise<boolean> {
    this.question ??= firstValueFrom(this.leavingPage.canDeactivate('leavingPageModal')).finally(() => (this.question = undefined));
    return this.question;
  }
}
