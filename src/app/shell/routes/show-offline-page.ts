import { inject } from '@angular/core';
import type { NavigationError } from '@angular/router';
import { RedirectCommand, Router } from '@angular/router';
import { inPlaceOf } from '../../core/navigation/offline-routes';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { ErrorService } from '../../platform/errors/error-service';
import { isMissingScript } from '../../platform/loading/lazily';
import { MissingScripts } from '../../platform/loading/missing-scripts';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';

const { Checking, Connected } = ConnectivityState;

/** Shows the offline page instead of a page whose scripts a browser can't load without a network. */
export function showOfflinePage({ url, error }: NavigationError) {
  const state = inject(NetworkService).connectivityState();
  if (!isMissingScript(error)) inject(ErrorService).processError(error);
  if (url === String(MobileOtherRoutes.Offline)) return undefined;
  if (isMissingScript(error) && (state === Connected || state === Checking)) {
    void inject(MissingScripts).openPage(url);
    return undefined;
  }
  return state === Connected ? undefined : new RedirectCommand(inject(Router).parseUrl(MobileOtherRoutes.Offline), inPlaceOf(url));
}
