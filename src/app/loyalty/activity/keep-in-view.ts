import type { Observable } from 'rxjs';
import { delay, fromEvent, merge, Observable as Stream, takeUntil } from 'rxjs';

const SETTLING_MILLIS = 1000;

/**
 * Keeps an element at the top of the page while the content above it loads and changes its height. Stops as soon as the traveller scrolls.
 */
export function keepInView(element: HTMLElement, above: HTMLElement, settled$: Observable<unknown>) {
  const resized$ = new Stream<void>((subscriber) => {
    const observer = new ResizeObserver(() => subscriber.next());
    observer.observe(above);
    return () => observer.disconnect();
  });
  const moved$ = merge(...['wheel', 'touchmove', 'keydown'].map((name) => fromEvent(window, name)));
  element.focus({ preventScroll: true });
  return resized$
    .pipe(takeUntil(merge(moved$, settled$.pipe(delay(SETTLING_MILLIS)))))
    .subscribe(() => element.scrollIntoView({ behavior: 'instant', block: 'start' }));
}
