import { DestroyRef, EnvironmentInjector, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import type { Subscription } from 'rxjs';
import { filter } from 'rxjs';
import { errorCodeOf } from '../../core/api/failure';
import { wasTold } from '../../core/api/refusal';
import { savedCopyOf } from '../../core/navigation/offline-routes';
import { isMissingScript } from '../loading/lazily';
import { MissingScripts } from '../loading/missing-scripts';
import { CatalogueMessages } from './catalogue-messages';
import { NotificationService, NotificationType } from './notification-service';

export interface FailureMessageOptions {
  /**
   * Why the action failed. If the catalogue has already shown its own message about that, the text isn't shown. If a new deployment has
   * removed the action's script, the page reloads instead.
   */
  failure?: unknown;
  /** The code of the catalogue's message that the traveller gets instead of a text. */
  catalogued?: string;
  /** In milliseconds. Without it, the message stays until it is dismissed. */
  timeout?: number | null;
  /** Keeps the message open when the traveller leaves the page, because it tells how a trip now stands. */
  outlivesPage?: boolean;
}

export interface FailureMessage {
  readonly tell: (text: string | null, options?: FailureMessageOptions) => void;
  /** Closes the message if it is still open, and nobody else's. Call this when the action begins again. */
  readonly close: () => void;
}

/**
 * Tells the traveller why an action has failed, for as long as that is true: until the next attempt, or until they leave the page. Call it
 * while a page, a dialog or a service is being created. A dialog passes its `lifetime`, so that the message closes with it.
 */
export function failureMessage(lifetime?: DestroyRef): FailureMessage {
  const notifications = inject(NotificationService);
  const catalogue = inject(CatalogueMessages);
  const scripts = inject(MissingScripts);
  const router = inject(Router);
  const app = inject(EnvironmentInjector).get(DestroyRef);
  let closeLast: (() => unknown) | undefined;
  let leaving: Subscription | undefined;

  const close = () => {
    leaving?.unsubscribe();
    closeLast?.();
    closeLast = undefined;
  };
  const closeOnceLeft = () => {
    const page = () => router.url.split(/[?#]/)[0]!;
    let shownOn: string | undefined = page();
    // A failure may lead to another page at once. Then the traveller reads the message there.
    queueMicrotask(() => {
      if (router.currentNavigation()) shownOn = undefined;
    });
    leaving = router.events.pipe(filter((event) => event instanceof NavigationEnd)).subscribe(() => {
      // The page's saved copy may open in its place, unasked.
      if (!shownOn || savedCopyOf(shownOn) === page()) shownOn = page();
      if (page() !== shownOn) close();
    });
  };
  lifetime?.onDestroy(close);

  return {
    tell: (text, { failure, catalogued, timeout, outlivesPage } = {}) => {
      // When the app ends, its open requests fail.
      if (app.destroyed) return;
      close();
      const code = wasTold(failure) ? errorCodeOf(failure) : catalogued;
      if (code) closeLast = () => catalogue.close(code);
      else if (text) {
        const options = { type: NotificationType.Error, ...(timeout && { timeout }) };
        const message = isMissingScript(failure) ? scripts.renewPage(text) : notifications.showNotification(text, options);
        closeLast = async () => notifications.dismiss(await message);
      }
      if (closeLast && !outlivesPage) closeOnceLeft();
    },
    close,
  };
}
