import type { Signal } from '@angular/core';
import { DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, switchMap } from 'rxjs';
import { wasTold } from '../../core/api/refusal';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { taskAfterPaint } from '../after-paint';
import { pageVisits } from './page-visits';
import { holdPageStill } from './still-page';

/** Leads on. With a promise, as the router gives one, the page stays busy until it is known whether another page shows. */
export type WayOn = () => void | Promise<unknown>;

export interface WriteOutcome<T> {
  /** Gets the last value. A write that ends without one was not sent: the page stays as it is. */
  done: (value: T) => void | Promise<unknown>;
  /** The page's words for a failure that the catalogue has not told of by itself; null says nothing. */
  failed: string | null;
  /** What else follows from a failure, after the words. */
  afterFailure?: (failure: unknown) => void | Promise<unknown>;
}

export interface PageWrites {
  /** From the press until the outcome has led on: bind it to every button that writes. */
  readonly isBusy: Signal<boolean>;
  /** Runs the write unless one is under way; whether it did. */
  run<T>(write: Observable<T>, outcome: WriteOutcome<T>): boolean;
}

/**
 * Lets a page write one thing at a time. Holds the page still until the outcome is known, because the write wouldn't include what the
 * traveller changes in the meantime. What the outcome leads to waits until the page is shown: nobody is led away from another tab. A page
 * that goes for good takes its write along.
 */
export function pageWrites(): PageWrites {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const { entered$, left$, isShown } = pageVisits();
  const notifications = inject(NotificationService);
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

  /** The button shows that it is busy before the work begins, which may build a dialog or the next page at once. */
  const answered$ = new Observable<void>((subscriber) =>
    later(() => {
      subscriber.next();
      subscriber.complete();
    }),
  );
  const lead = (way: WayOn) => {
    const led = way();
    if (!led) return end();
    // Where it led, the buttons of this page stay off until it is shown again.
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
      let result: { value: T } | undefined;
      const begun$ = answered$.pipe(
        switchMap(() => write),
        takeUntilDestroyed(destroyRef),
      );
      begun$.subscribe({
        next: (value) => (result = { value }),
        error: (failure: unknown) => {
          if (failed !== null && !wasTold(failure))
            void notifications.showNotification(failed, { type: NotificationType.Error, timeout: 5000 });
          leadOnceShown(() => afterFailure?.(failure));
        },
        complete: () => {
          // Ended with its page, it leads nowhere.
          if (!destroyRef.destroyed) leadOnceShown(() => result && done(result.value));
        },
      });
      return true;
    },
  };
}
