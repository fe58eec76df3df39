import { inject } from '@angular/core';
import type { NavigationError } from '@angular/router';
import { RedirectCommand, Router } from '@angular/router';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';

/** A browser can't fetch a page's scripts without a network: the page gives way to the one that tells so. */
export function showOfflinePage({ url }: NavigationError) {
  const isReachable = inject(NetworkService).connectivityState() === ConnectivityState.Connected;
  if (isReachable || url === String(MobileOtherRoutes.Offline)) return undefined;
  return new RedirectCommand(inject(Router).parseUrl(MobileOtherRoutes.Offline));
}
