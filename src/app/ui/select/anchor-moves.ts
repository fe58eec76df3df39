import type { IonContent } from '@ionic/angular/ion-content';
import { EMPTY, from, fromEvent, merge, Observable, switchMap } from 'rxjs';

/** Emits when a panel may no longer be beside `anchor`, because the page has scrolled or the anchor has changed its size. */
export function anchorMoves(anchor: Element): Observable<unknown> {
  const page = anchor.closest<Element & Pick<IonContent, 'getScrollElement'>>('ion-content');
  const scrolls = page ? from(page.getScrollElement()).pipe(switchMap((element) => fromEvent(element, 'scroll'))) : EMPTY;
  const sizes = new Observable((subscriber) => {
    const observer = new ResizeObserver((entries) => subscriber.next(entries));
    observer.observe(anchor);
    return () => observer.disconnect();
  });
  return merge(scrolls, sizes);
}
