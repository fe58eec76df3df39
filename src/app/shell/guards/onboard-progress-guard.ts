/*
 * Turns the flight reported by the portal service into the router's answer: a flight opens the
 * page, and no flight becomes a redirect under the app's route prefix.
 */
import { inject, Injectable } from '@angular/core';
import type { CanActivate, GuardResult } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { OnboardExperiencePaths } from '../../core/navigation/paths';
import { OnboardNetworkService } from '../../onboard/portal/onboard-network-service';

/** Opens the pages for guests on board if the aircraft answers. Otherwise shows how to connect. */
@Injectable({ providedIn: 'root' })
export class OnboardProgressGuard implements CanActivate {
  private readonly portal = inject(OnboardNetworkService);
  private readonly router = inject(Router);
  private readonly prefix = inject(ROUTE_PREFIX);

  canActivate(): Observable<GuardResult> {
    // While a guard runs, `router.url` is still the page being left. So this tells where the
    // traveller comes from, not where they are going.
    const isOnBoard = this.router.url.startsWith(this.prefix + OnboardExperiencePaths.Base);
    const flight$ = isOnBoard ? this.portal.findFlightAgain() : this.portal.getOnboardProgressInfo();
    return flight$.pipe(map((flight) => !!flight || this.router.parseUrl(this.prefix + OnboardExperiencePaths.WifiInfo)));
  }
}
