import type { Signal } from '@angular/core';
import { DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { combineLatest, filter, map, merge, startWith, Subscription, switchMap } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { painted } from '../after-paint';
import { pageVisits } from './page-visits';
import { holdPageStill } from './still-page';
import { tripLeft } from './trip-left';
import type { UnsavedChanges } from './unsaved-changes';
import { unsavedChanges } from './unsaved-changes';

/**
 * Continues after a write, usually with the next page. If it returns a promise, as the router does, the page stays busy until it is known
 * whether the traveller has left.
 */
export type WayOn = () => void | Promise<unknown>;

export interface WriteOutcome<T> {
  /** Receives the write's last value. If the write ends without a value, nothing was sent, and the page stays as it is. */
  done: (value: T) => void | Promise<unknown>;
  /** The page's message for a failure, unless the catalogue has already shown one. With null, the page shows none. */
  failed: string | null | ((failure: unknown) => string);
  /** Anything else to do after a failure, once the message is shown. */
  afterFailure?: (failure: unknown) => void | Promise<unknown>;
}

export interface PageWrites {
  /** True from the press until the outcome is complete. Bind it to every button that writes. */
  readonly isBusy: Signal<boolean>;
  /** Runs the write, unless another one is still running. Returns whether it did. */
  run<T>(write: Observable<T>, outcome: WriteOutcome<T>): boolean;
}

/**
 * Lets a page write one thing at a time, and holds the page still meanwhile, because the write wouldn't include what the traveller changes
 * then. The outcome waits until the page is shown, so that it doesn't take the traveller away from another tab.
 *
 * The page outlives its trip. So the write ends without an outcome if the traveller leaves both the page and the trip, or opens the page at
 * another address. It also ends when the page is destroyed. Nothing ends it during a commit.
 *
 * If the page names its unsaved changes, travellers who reach a later page without saving them are told so.
 */
export function pageWrites(changes?: UnsavedChanges): PageWrites {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const { entered$, left$, isShown } = pageVisits();
  const message = failureMessage();
  const destroyRef = inject(DestroyRef);
  const store = inject(StoreService);
  const router = inject(Router);
  const unsaved = changes && unsavedChanges(changes);
  const isBusy = signal(false);
  let waiting: WayOn | undefined;
  let isWriting = false;
  let address = '';
  /** The write, and the watch over its trip, until its outcome leads on. */
  let running = Subscription.EMPTY;
  let letGo: ((isShown: boolean) => void) | undefined;

  const begin = () => {
    isBusy.set(true);
    letGo = holdPageStill(page);
  };
  const end = () => {
    isBusy.set(false);
    letGo?.(isShown());
    letGo = undefined;
  };

  /** The button shows that it is busy before the work begins, because the work may start by building a dialog or the next page. */
  const answered$ = painted();
  const abandon = () => {
    if (store.commitUnderWay.value) return;
    running.unsubscribe();
    isWriting = false;
    waiting = undefined;
    end();
  };
  const isShown$ = merge(entered$.pipe(map(() => true)), left$.pipe(map(() => false)));
  /** Pages also drop trips themselves, so this only counts once the traveller has left the page. */
  const tripLeft$ = () =>
    combineLatest([tripLeft(store), isShown$.pipe(startWith(isShown()))]).pipe(filter(([isLeft, isOnPage]) => isLeft && !isOnPage));
  const lead = (way: WayOn) => {
    running.unsubscribe();
    const led = way();
    if (!led) return end();
    // If another page opens, this page's buttons stay busy until that page has replaced it.
    led.then(
      (hasLeft) => hasLeft || end(),
      () => end(),
    );
  };
  const leadOnceShown = (way: WayOn) => {
    isWriting = false;
    if (isShown()) lead(way);
    else waiting = way;
  };
  entered$.subscribe(() => {
    if (!running.closed && router.url !== address) abandon();
    const way = waiting;
    waiting = undefined;
    if (way) lead(way);
    else if (!isWriting) end();
  });
  left$.subscribe(() => {
    if (isWriting || waiting) return;
    // Still busy if its own save has led on.
    if (!isBusy()) unsaved?.follow();
    end();
  });

  return {
    isBusy: isBusy.asReadonly(),
    run<T>(write: Observable<T>, { done, failed, afterFailure }: WriteOutcome<T>) {
      if (isBusy()) return false;
      begin();
      isWriting = true;
      unsaved?.begin();
      address = router.url;
      message.close();
      let result: { value: T } | undefined;
      const begun$ = answered$.pipe(
        switchMap(() => write),
        takeUntilDestroyed(destroyRef),
      );
      running = tripLeft$().subscribe(abandon);
      const writing = begun$.subscribe({
        next: (value) => (result = { value }),
        error: (failure: unknown) => {
          unsaved?.fail();
          message.tell(typeof failed === 'function' ? failed(failure) : failed, { failure, timeout: 5000 });
          leadOnceShown(() => afterFailure?.(failure));
        },
        complete: () => {
          // If the write ended because the page was destroyed, nothing follows.
          if (!destroyRef.destroyed) leadOnceShown(() => result && done(result.value));
        },
      });
      running.add(writing);
      return true;
    },
  };
}
