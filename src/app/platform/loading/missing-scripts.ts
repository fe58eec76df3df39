import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { openOfflinePage } from '../../core/navigation/offline-routes';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import type { ToastReference } from '../notifications/notification-service';
import { showPlainNotice } from '../notifications/plain-notice';
import { hasEntries } from './has-entries';

/** Marks an address in the browser's history for which the app was reloaded. The mark survives the reload and needs no storage. */
const MARK = 'isLoadedAnew';

const PAUSE_MILLIS = 3000;

/** Whether a reload would find the app. Without a connection, it would replace the app with the browser's own error page. */
export const isSiteThere = () =>
  fetch(document.baseURI, { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(5000) }).then(
    ({ ok }) => ok,
    () => false,
  );

/** Asks twice, because the phone may just be changing its network. */
const isSiteThereSoon = async () => (await isSiteThere()) || new Promise((resolve) => setTimeout(resolve, PAUSE_MILLIS)).then(isSiteThere);

/**
 * Handles pages, and parts of them, whose script can't be fetched. After a new deployment the old scripts are gone, and only a reload loads
 * the new ones.
 */
@Injectable({ providedIn: 'root' })
export class MissingScripts {
  private readonly router = inject(Router);
  private readonly store = inject(StoreService);
  private readonly window = inject(DOCUMENT).defaultView!;

  /** Reloads the app at the wanted address, but only once. After that it informs the traveller, who can try again. */
  async openPage(url: string) {
    const wasLoadedAnew = this.wasLoadedAnew();
    if (!(await isSiteThereSoon())) return void openOfflinePage(this.router);
    // A traveller who is being charged must see the outcome.
    if (!wasLoadedAnew && !this.store.commitUnderWay.value) return this.loadAnew(url);
    showPlainNotice("This page can't be opened right now.", { label: 'Try Again', run: () => this.loadAnew(url) });
    if (!this.router.lastSuccessfulNavigation() && url !== String(MobileOtherRoutes.Home))
      void this.router.navigateByUrl(MobileOtherRoutes.Home);
  }

  /**
   * Reloads the page because it can't do what the traveller has asked for, but only once. Shows the text instead if that doesn't help or
   * could lose what they have entered or chosen, with a button to reload.
   */
  async renewPage(text: string): Promise<ToastReference | undefined> {
    const canReload = (await isSiteThere()) && !this.store.commitUnderWay.value;
    const canLose = this.store.inProtectedFlow || hasEntries();
    if (canReload && !canLose && !this.wasLoadedAnew()) return void this.loadAnew();
    return showPlainNotice(text, canReload ? { label: 'Reload Page', run: () => this.loadAnew() } : undefined);
  }

  private wasLoadedAnew() {
    return !!(this.window.history.state as Record<string, unknown> | null)?.[MARK];
  }

  private loadAnew(url?: string) {
    const { history, location } = this.window;
    if (url && location.pathname + location.search !== url) history.pushState(null, '', url);
    history.replaceState({ ...history.state, [MARK]: true }, '');
    location.reload();
  }
}
