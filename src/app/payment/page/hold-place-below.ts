import { afterNextRender, DestroyRef, ElementRef, inject } from '@angular/core';
import type { IonContent } from '@ionic/angular/ion-content';

/**
 * Keeps what stands below an element in its place on the screen when that grows or shrinks. Browsers do so by themselves, but for the one
 * on an iPhone. Call it where services can be injected.
 */
export function holdPlaceBelow() {
  if (CSS.supports('overflow-anchor', 'auto')) return;
  const [{ nativeElement: element }, lifetime] = [inject<ElementRef<HTMLElement>>(ElementRef), inject(DestroyRef)];
  afterNextRender(() => {
    const content = element.closest<Element & Pick<IonContent, 'getScrollElement'>>('ion-content');
    void content?.getScrollElement().then((scroller) => {
      if (!lifetime.destroyed) lifetime.onDestroy(holdWithin(scroller, element));
    });
  });
}

function holdWithin(scroller: HTMLElement, element: HTMLElement): () => void {
  /** With the gap that comes and goes with it. */
  const room = () => element.offsetHeight && element.offsetHeight + parseFloat(getComputedStyle(element.parentElement!).rowGap);
  let [taken, top] = [room(), scroller.scrollTop];
  const noteTop = () => (top = scroller.scrollTop);

  const observer = new ResizeObserver(() => {
    const above = element.previousElementSibling?.getBoundingClientRect();
    // While a payment is under way all of it is hidden. Beside the form nothing stands below.
    if (!above?.height || !element.nextElementSibling) return;
    const change = room() - taken;
    taken += change;
    // A page that has become too short was scrolled back already.
    const end = above.bottom + scroller.scrollTop - top;
    // What is seen to change leaves in place what stands above it.
    if (end < scroller.getBoundingClientRect().top) scroller.scrollTop = top + change;
    noteTop();
  });
  observer.observe(element);
  scroller.addEventListener('scroll', noteTop, { passive: true });
  return () => {
    observer.disconnect();
    scroller.removeEventListener('scroll', noteTop);
  };
}
