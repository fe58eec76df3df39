import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { openOfflinePage } from '../../core/navigation/offline-routes';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { showPlainNotice } from '../notifications/plain-notice';

/** Marks an address in the browser's history for which the app was reloaded. The mark survives the reload and needs no storage. */
const MARK = 'isLoadedAnew';

const PAUSE_MILLIS = 3000;

/** Handles a page whose script can't be fetched. After a new deployment the old scripts are gone, and only a reload loads the new ones. */
@Injectable({ providedIn: 'root' })
export class MissingScripts {
  private readonly router = inject(Router);
  private readonly store = inject(StoreService);
  private readonly window = inject(DOCUMENT).defaultView!;

  /** Reloads the app at the wanted address, but only once. After that it informs the traveller, who can try again. */
  async openPage(url: string) {
    const { history } = this.window;
    const wasLoadedAnew = !!(history.state as Record<string, unknown> | null)?.[MARK];
    // A reload without a connection would replace the app with the browser's own error page.
    if (!(await this.isSiteThere())) return void openOfflinePage(this.router);
    // A traveller who is being charged must see the outcome.
    if (!wasLoadedAnew && !this.store.commitUnderWay.value) return this.loadAnew(url);
    showPlainNotice("This page can't be opened right now.", { label: 'Try Again', run: () => this.loadAnew(url) });
    if (!this.router.lastSuccessfulNavigation() && url !== String(MobileOtherRoutes.Home))
      void this.router.navigateByUrl(MobileOtherRoutes.Home);
  }

  private loadAnew(url: string) {
    const { history, location } = this.window;
    const isThere = location.pathname + location.search === url;
    history[isThere ? 'replaceState' : 'pushState']({ [MARK]: true }, '', url);
    location.reload();
  }

  /** Tries twice, because the phone may just be changing its network. */
  private async isSiteThere() {
    const ask = () => fetch(document.baseURI, { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(5000) });
    return ask()
      .catch(() => new Promise((resolve) => setTimeout(resolve, PAUSE_MILLIS)).then(ask))
      .then(
        ({ ok }) => ok,
        () => false,
      );
  }
}
