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

/** Allows every page. If the traveller comes from a travel agency's link, it also starts the booking, behind the full-page loader. */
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

  /** The flights of the same search. Back leads there, and so does a link whose flights can't be booked any more. */
  buildAvailabilityUrl({ sourceOrganization, ...queryParams }: Params) {
    return this.router.serializeUrl(this.router.createUrlTree([this.backRoute], { queryParams }));
  }

  /** Normalises the address first, because browsers and the router encode characters differently. */
  private isOpenedBy(url: string) {
    return this.router.serializeUrl(this.router.parseUrl(this.location.path())) === url;
  }

  private startBooking(link: Params, url: string) {
    // Going back must not open the link again, which would make another booking.
    if (this.isOpenedBy(url)) {
      this.location.replaceState(this.buildAvailabilityUrl(link));
      this.location.go(url);
    } else this.location.go(this.buildAvailabilityUrl(link));

    this.loader.loadingText = 'Hang tight while we load your flights.';
    this.loader.loading = true;
    // The latest link wins.
    this.booking.unsubscribe();
    this.booking = this.book(link as AgencyLink).subscribe({
      complete: () => (this.loader.loading = false),
      error: (reason: unknown) =>
        this.loader.processLoadingError(
          reason instanceof Error ? reason.message : String(reason),
          "We couldn't load your selected flights. Please start your search again.",
          'booking',
          this.buildAvailabilityUrl(link),
          () => this.isOpenedBy(url),
        ),
    });
  }

  /** Loaded on demand, because few travellers use such links. */
  private book(link: AgencyLink) {
    return defer(() => lazily(() => import('./ota-service'))).pipe(
      switchMap(({ OtaService }) => this.injector.get(OtaService).startOTABooking(link)),
    );
  }
}
