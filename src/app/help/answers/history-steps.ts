import { Location } from '@angular/common';
import { DestroyRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { filter } from 'rxjs';
import { BackPriority } from '../../ui/modal/back-priority';
import { isOnShownPage } from '../../ui/modal/overlay-order';

export interface HistorySteps {
  /** Whether going back undoes something before it leaves the page. */
  readonly hasStep: boolean;
  add(): void;
  /** Goes back by one step, or undoes without one where the history has none. */
  back(): void;
}

/**
 * Gives what happens on a page steps of its own in the browser's history, all under the page's one address: going back undoes them one
 * after the other, and then leaves. `undo` returns whether there was anything to undo.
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
    // A step to another page is the router's.
    if (!isOnShownPage(host) || !location.isCurrentPathEqualTo(router.url)) return;
    const left = steps - stepsNow();
    steps = stepsNow();
    const undone = Array.from({ length: Math.max(left, 0) }, undo);
    // What the step stood for went in another way, and whoever goes back wants to see something happen.
    if (undone.length && !undone.includes(true)) location.historyGo(-steps - 1);
  });
  // Other pages have no steps, and this one finds its own again.
  router.events
    .pipe(
      filter(({ type }) => type === EventType.NavigationEnd),
      takeUntilDestroyed(),
    )
    .subscribe(() => (steps = stepsNow()));
  // By itself the phone's button would leave the page at once.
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
      // With the router's own notes in it, the entry counts as the page that it belongs to.
      location.go(location.path(true), '', { ...stateNow(), stepsOnPage: steps });
    },
    back: () => (steps ? location.back() : void undo()),
  };
}
