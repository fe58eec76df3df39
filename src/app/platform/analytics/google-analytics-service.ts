import { DOCUMENT, inject } from '@angular/core';
import type { ActivatedRouteSnapshot, Params } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of, take, timeout } from 'rxjs';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import type { IdentityProfile } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import type { LoyaltyParameters } from './loyalty-parameters';
import { loyaltyParameters } from './loyalty-parameters';

/** An event's name, with its parameters beside it or, for commerce events, inside `ecommerce`. */
export interface AnalyticsTag {
  event?: string;
  ecommerce?: Record<string, unknown> | null;
  [parameter: string]: unknown;
}

/** A screen view waits no longer than this for balances that are still loading. */
const LOYALTY_WAIT_MILLIS = 500;

/** Reports screens and events to analytics. Features inject this class, and the device's own implementation is registered for it. */
export abstract class GoogleAnalyticsService {
  protected readonly store = inject(StoreService);
  protected readonly config = inject(KVQ_CONFIG);
  private readonly router = inject(Router);
  private readonly document = inject(DOCUMENT);

  /** Sends one event. A tag without `event` only clears the commerce data before it and isn't sent. */
  abstract pushTag(tag: AnalyticsTag): void;
  abstract pushPageView(screenName: string, screenClass: string): void;
  abstract handleNonPageView(screenName: string): void;
  abstract handleAuthEvent(claims: IdentityProfile): void;
  abstract setUserId(): void;
  /** The id of this installation of the app. */
  abstract getId(): Observable<{ instanceId: string }>;

  getSharedPageViewParameters() {
    return {
      live_app_version: this.config.version,
      logged_in: this.store.snapshot().authenticated,
      screen_width: this.document.defaultView?.innerWidth,
      screen_height: this.document.defaultView?.innerHeight,
    };
  }

  /** The member's loyalty details, as far as they are known within half a second. */
  getGAFormatedLoyalty(): Observable<LoyaltyParameters> {
    const { loyaltyTier$, loyaltyPoints$, loyaltyEarn$, creditShell$ } = this.store;
    return forkJoin([soon(loyaltyTier$), soon(loyaltyPoints$), soon(loyaltyEarn$), soon(creditShell$)]).pipe(
      map((known) => loyaltyParameters(...known)),
    );
  }

  /** The parameters of all routes that make up the current page. */
  collectRouteParams(router: Router): Params {
    const params: Params = {};
    const routes: ActivatedRouteSnapshot[] = [router.routerState.snapshot.root];
    for (let route = routes.pop(); route; route = routes.pop()) {
      Object.assign(params, route.params);
      routes.push(...route.children);
    }
    return params;
  }

  /** Reports the current page by its title and its address, without booking references. */
  handlePageView() {
    const params = this.collectRouteParams(this.router) as { recordLocator?: string; journeyKey?: string };
    const [address = ''] = this.router.url.replace('/tabs', '').split('?');
    // Keys are encoded in the address, but not in the parameters.
    const path = decodeURIComponent(address)
      .replace(params.recordLocator ?? '', '')
      .replace(params.journeyKey ?? '', '')
      .replace('//', '/');
    this.pushPageView(this.document.title, path);
  }
}

const soon = <T>(value$: Observable<T>): Observable<T | null> =>
  value$.pipe(
    take(1),
    timeout(LOYALTY_WAIT_MILLIS),
    catchError(() => of(null)),
  );
