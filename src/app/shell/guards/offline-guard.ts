import { inject, Injectable, Injector } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate, GuardResult, RouterStateSnapshot } from '@angular/router';
import { RedirectCommand, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, map, of, switchMap, take, timeout } from 'rxjs';
import { airlineNow } from '../../core/model/time/airline-now';
import { getOfflineRoute, inPlaceOf } from '../../core/navigation/offline-routes';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { segmentsToShow } from '../../home/home-layout';
import { NetworkService } from '../../platform/network/network-service';

/** Without a status within this time, the phone counts as offline. */
const STATUS_TIMEOUT_MILLIS = 5000;
/** A trip stored on the device is available at once, or there is none. */
const KEPT_TRIP_TIMEOUT_MILLIS = 1500;

/** Redirects offline travellers from pages that need the network to pages that don't. */
@Injectable({ providedIn: 'root' })
export class OfflineGuard implements CanActivate {
  private readonly network = inject(NetworkService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot) {
    return this.connected(url);
  }

  private connected(url: string): Observable<GuardResult> {
    return this.network.networkConnection$.pipe(
      take(1),
      timeout({ first: STATUS_TIMEOUT_MILLIS, with: () => of({ connected: false }) }),
      switchMap(({ connected }) => (connected ? of(true) : this.worksOffline(url))),
      map((isOpen) => isOpen || new RedirectCommand(this.router.parseUrl(getOfflineRoute(url)), inPlaceOf(url))),
      catchError(() => of(true)),
    );
  }

  /** The home page also opens offline if it can show the next flight, for travellers at the gate. */
  private worksOffline(url: string): Observable<boolean> {
    // Injected only here, so that travellers with a network don't wait for it.
    const nextTrips = url.startsWith(MobileOtherRoutes.Home) && this.injector.get(NextTripService, null);
    if (!nextTrips) return of(false);
    return nextTrips.nextTripDisplayData$.pipe(
      take(1),
      map(({ statusResult }) => segmentsToShow(statusResult, airlineNow()).length > 0),
      timeout({ first: KEPT_TRIP_TIMEOUT_MILLIS, with: () => of(false) }),
    );
  }
}
