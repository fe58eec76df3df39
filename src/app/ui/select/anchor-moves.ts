import type { IonContent } from '@ionic/angular/ion-content';
import { EMPTY, from, fromEvent, merge, Observable, switchMap } from 'rxjs';

/** Tells when a panel may have lost its place beside `anchor`: after the page scrolled inside its `ion-content`, or a new size. */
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
