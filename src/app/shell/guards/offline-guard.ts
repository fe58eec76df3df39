import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate, GuardResult, RouterStateSnapshot } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, map, of, take, timeout } from 'rxjs';
import { MobileMyTripsRoutes, MobileOtherRoutes } from '../../core/navigation/routes';
import { NetworkService } from '../../platform/network/network-service';

/** No status within this time counts as no network. */
const STATUS_TIMEOUT_MILLIS = 5000;

/** Leads from pages that need the network to what can be seen without. */
@Injectable({ providedIn: 'root' })
export class OfflineGuard implements CanActivate {
  private readonly network = inject(NetworkService);
  private readonly router = inject(Router);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot) {
    return this.connected(url);
  }

  private connected(url: string): Observable<GuardResult> {
    return this.network.networkConnection$.pipe(
      take(1),
      timeout({ first: STATUS_TIMEOUT_MILLIS, with: () => of({ connected: false }) }),
      map(({ connected }) => connected || this.router.parseUrl(getOfflineRoute(url))),
      catchError(() => of(true)),
    );
  }
}

/** The same page among the trips kept on the device, or the one that tells what works without a network. */
export function getOfflineRoute(url: string): string {
  if (url.includes(MobileMyTripsRoutes.Booking)) return url.replace(MobileMyTripsRoutes.Booking, MobileMyTripsRoutes.OfflineBooking);
  return url.includes(MobileMyTripsRoutes.Base) ? MobileMyTripsRoutes.OfflineBase : MobileOtherRoutes.Offline;
}
