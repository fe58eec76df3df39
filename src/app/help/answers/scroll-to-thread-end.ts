import type { DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, takeUntil, timer } from 'rxjs';

/** The content around a conversation loads bit by bit and moves it, so this scrolls several times. */
const MOMENTS_MILLIS = [50, 200, 500, 1000, 1500];

/** Scrolls the end of a restored conversation's last answer a little below the middle of the screen, unless the traveller scrolls first. */
export function scrollToThreadEnd(host: HTMLElement, destroyRef: DestroyRef) {
  const hands = merge(
    fromEvent(host, 'touchstart', { passive: true }),
    fromEvent(host, 'wheel', { passive: true }),
    fromEvent(host, 'keydown'),
  );
  merge(...MOMENTS_MILLIS.map((moment) => timer(moment)))
    .pipe(takeUntil(hands), takeUntilDestroyed(destroyRef))
    .subscribe(() => void scroll(host));
}

async function scroll(host: HTMLElement) {
  // The thread itself may end far below a short answer, because it is at least as tall as the screen.
  const end = host.querySelector('.conversation-thread section:last-of-type > :last-child')?.getBoundingClientRect().bottom;
  const view = await host.closest('ion-content')?.getScrollElement();
  if (end === undefined || !view) return;
  const { top, height } = view.getBoundingClientRect();
  view.scrollTo({ top: Math.max(0, end - top + view.scrollTop - height + Math.round(0.4 * height)) });
}
