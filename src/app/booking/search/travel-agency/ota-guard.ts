import { Location } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate, Params, RouterStateSnapshot } from '@angular/router';
import { Router } from '@angular/router';
import { defer, Subscription, switchMap } from 'rxjs';
import { isOTALink } from '../../../core/app-links/is-ota-link';
import { DEEP_LINK_BACK_BUTTON_ROUTE } from '../../../core/config/config-tokens';
import { FullPageLoaderService } from '../../../platform/loading/full-page-loader-service';
import { lazily } from '../../../platform/loading/lazily';
import type { AgencyLink } from './agency-link';

/** Lets every page open; for a travel agency's link, its booking is made meanwhile behind the full-page loader. */
@Injectable({ providedIn: 'root' })
export class OtaGuard implements CanActivate {
  private readonly loader = inject(FullPageLoaderService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly backRoute = inject(DEEP_LINK_BACK_BUTTON_ROUTE);

  private booking = Subscription.EMPTY;

  canActivate({ queryParams }: ActivatedRouteSnapshot, { url }: RouterStateSnapshot) {
    if (isOTALink(queryParams)) this.startBooking(queryParams, url);
    else this.loader.loading = false;
    return true;
  }

  /** The flights of the same search, for whoever goes back. */
  buildAvailabilityUrl({ sourceOrganization, ...queryParams }: Params) {
    return this.router.serializeUrl(this.router.createUrlTree([this.backRoute], { queryParams }));
  }

  /** A browser leaves characters in the address as they came, where the router has its own way with them. */
  private isOpenedBy(url: string) {
    return this.router.serializeUrl(this.router.parseUrl(this.location.path())) === url;
  }

  private startBooking(link: Params, url: string) {
    // Going back must not meet the link again, which would book anew.
    if (this.isOpenedBy(url)) {
      this.location.replaceState(this.buildAvailabilityUrl(link));
      this.location.go(url);
    } else this.location.go(this.buildAvailabilityUrl(link));

    this.loader.loadingText = 'Hang tight while we load your flights.';
    this.loader.loading = true;
    // The link pressed last counts.
    this.booking.unsubscribe();
    this.booking = this.book(link as AgencyLink).subscribe({
      complete: () => (this.loader.loading = false),
      error: (reason: unknown) =>
        this.loader.processLoadingError(
          reason instanceof Error ? reason.message : String(reason),
          "We couldn't load your selected flights. Please start your search again.",
          'booking',
        ),
    });
  }

  /** Few come by such a link: nobody else loads what sells its trip. */
  private book(link: AgencyLink) {
    return defer(() => lazily(() => import('./ota-service'))).pipe(
      switchMap(({ OtaService }) => this.injector.get(OtaService).startOTABooking(link)),
    );
  }
}
