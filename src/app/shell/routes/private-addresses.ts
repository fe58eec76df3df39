import { inject, Injectable } from '@angular/core';
import type { Router, UrlTree as Address } from '@angular/router';
import { EventType, UrlHandlingStrategy, UrlTree } from '@angular/router';
import { filter, merge } from 'rxjs';
import { ownLastName } from '../../core/state/own-last-name';
import { StoreService } from '../../core/state/store-service';

/**
 * Keeps the member's own last name out of all addresses. Together with the trip's code it opens the trip for everybody, so it must not be in
 * the browser's history. Without it, the pages use the name of whoever is signed in. The name of another guest stays.
 */
@Injectable({ providedIn: 'root' })
export class PrivateAddresses extends UrlHandlingStrategy {
  private readonly store = inject(StoreService);

  override shouldProcessUrl() {
    return true;
  }

  override extract(address: Address): Address {
    const { lastName, ...others } = address.queryParams as Record<string, unknown>;
    const isOwn = typeof lastName === 'string' && !!lastName && lastName.trim().toLowerCase() === ownLastName(this.store).toLowerCase();
    return isOwn ? new UrlTree(address.root, others, address.fragment) : address;
  }

  override merge(address: Address) {
    return address;
  }

  /** Cleans the address that the app was opened with, as soon as it is known who is signed in. */
  follow(router: Router) {
    const opened$ = router.events.pipe(filter(({ type }) => type === EventType.NavigationEnd));
    const known$ = this.store.user$.pipe(filter(() => router.navigated && !router.currentNavigation()));
    merge(opened$, known$).subscribe(() => {
      const shown = router.parseUrl(router.url);
      if (this.extract(shown) !== shown) void router.navigateByUrl(shown, { replaceUrl: true });
    });
  }
}
