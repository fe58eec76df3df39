import { Location } from '@angular/common';
import { effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { BACK_ONLINE, getOnlineRoute, savedCopyOf } from '../../core/navigation/offline-routes';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { injectNetworkConnected } from '../start-up/network-connected';

/**
 * As soon as the airline can be reached, takes travellers from the offline page to the page that it replaced, and from a saved trip to the
 * current one. Those who have gone on to another page stay there.
 */
export function leadBackOnline() {
  const [network, router, location] = [inject(NetworkService), inject(Router), inject(Location)];
  const hasNetwork = injectNetworkConnected(false);
  const opened = toSignal(router.events.pipe(filter((event) => event instanceof NavigationEnd)));
  const pathOf = (url?: string) => url?.split('?')[0];
  /** The saved trip or list that was left last, until the traveller goes on to another page. */
  let leftCopy: string | undefined;
  effect(() => {
    const isReached = hasNetwork() && network.connectivityState() === ConnectivityState.Connected;
    if (!isReached) leftCopy = undefined;
    // If the copy opens again at once, the current trip couldn't be loaded.
    if (!opened() || !isReached || pathOf(router.url) === leftCopy) return;
    const url = getOnlineRoute(router.url, location);
    leftCopy = pathOf(savedCopyOf(url ?? router.url));
    if (url) void router.navigateByUrl(url, { replaceUrl: true, info: BACK_ONLINE });
  });
}
