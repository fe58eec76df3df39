import type { Signal } from '@angular/core';
import { DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, switchMap } from 'rxjs';
import { failureMessage } from '../../platform/notifications/failure-message';
import { taskAfterPaint } from '../after-paint';
import { pageVisits } from './page-visits';
import { holdPageStill } from './still-page';

/**
 * Continues after a write, usually with the next page. If it returns a promise, as the router does, the page stays busy until it is known
 * whether the traveller has left.
 */
export type WayOn = () => void | Promise<unknown>;

export interface WriteOutcome<T> {
  /** Receives the write's last value. If the write ends without a value, nothing was sent, and the page stays as it is. */
  done: (value: T) => void | Promise<unknown>;
  /** The page's message for a failure, unless the catalogue has already shown one. With null, the page shows none. */
  failed: string | null;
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
 * then. The outcome waits until the page is shown, so that it doesn't take the traveller away from another tab. If the page is destroyed,
 * its write is cancelled.
 */
export function pageWrites(): PageWrites {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const { entered$, left$, isShown } = pageVisits();
  const message = failureMessage();
  const destroyRef = inject(DestroyRef);
  const later = taskAfterPaint();
  const isBusy = signal(false);
  let waiting: WayOn | undefined;
  let isWriting = false;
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
  const answered$ = new Observable<void>((subscriber) =>
    later(() => {
      subscriber.next();
      subscriber.complete();
    }),
  );
  const lead = (way: WayOn) => {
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
    const way = waiting;
    waiting = undefined;
    if (way) lead(way);
    else if (!isWriting) end();
  });
  left$.subscribe(() => {
    if (!isWriting && !waiting) end();
  });

  return {
    isBusy: isBusy.asReadonly(),
    run<T>(write: Observable<T>, { done, failed, afterFailure }: WriteOutcome<T>) {
      if (isBusy()) return false;
      begin();
      isWriting = true;
      message.close();
      let result: { value: T } | undefined;
      const begun$ = answered$.pipe(
        switchMap(() => write),
        takeUntilDestroyed(destroyRef),
      );
      begun$.subscribe({
        next: (value) => (result = { value }),
        error: (failure: unknown) => {
          message.tell(failed, { failure, timeout: 5000 });
          leadOnceShown(() => afterFailure?.(failure));
        },
        complete: () => {
          // If the write ended because the page was destroyed, nothing follows.
          if (!destroyRef.destroyed) leadOnceShown(() => result && done(result.value));
        },
      });
      return true;
    },
  };
}
