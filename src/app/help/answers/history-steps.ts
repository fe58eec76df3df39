import { Location } from '@angular/common';
import { DestroyRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { filter } from 'rxjs';
import { BackPriority } from '../../ui/modal/back-priority';
import { isOnShownPage } from '../../ui/modal/overlay-order';

export interface HistorySteps {
  /** Whether going back first undoes something on the page. */
  readonly hasStep: boolean;
  add(): void;
  /** Goes back by one step. If the history has no steps, undoes directly. */
  back(): void;
}

/**
 * Adds steps to the browser's history for things that happen on a single page, without changing its address. Going back undoes them one by
 * one, and then leaves the page. `undo` must return whether there was anything to undo.
 */
export function historySteps(undo: () => boolean): HistorySteps {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const location = inject(Location);
  const router = inject(Router);
  const destroyRef = inject(DestroyRef);
  const stateNow = () => location.getState() as { stepsOnPage?: number } | null;
  const stepsNow = () => stateNow()?.stepsOnPage ?? 0;
  let steps = stepsNow();

  const following = location.subscribe(() => {
    // The router handles steps to other pages.
    if (!isOnShownPage(host) || !location.isCurrentPathEqualTo(router.url)) return;
    const left = steps - stepsNow();
    steps = stepsNow();
    const undone = Array.from({ length: Math.max(left, 0) }, undo);
    // If everything was already undone in another way, going back would seem to do nothing, so this leaves the page.
    if (undone.length && !undone.includes(true)) location.historyGo(-steps - 1);
  });
  // Other pages have no steps. When the traveller returns to this page, its steps are read from the history again.
  router.events
    .pipe(
      filter(({ type }) => type === EventType.NavigationEnd),
      takeUntilDestroyed(),
    )
    .subscribe(() => (steps = stepsNow()));
  // Otherwise the phone's back button would leave the page at once.
  const backButton = inject(Platform).backButton.subscribeWithPriority(BackPriority.Pages - 1, (next) =>
    steps && isOnShownPage(host) ? location.back() : next(),
  );
  destroyRef.onDestroy(() => {
    following.unsubscribe();
    backButton.unsubscribe();
  });

  return {
    get hasStep() {
      return steps > 0;
    },
    add() {
      steps += 1;
      // Keeps the router's own state in the new entry, so that the router treats it as the same page.
      location.go(location.path(true), '', { ...stateNow(), stepsOnPage: steps });
    },
    back: () => (steps ? location.back() : void undo()),
  };
}
